/*
 * Shows the state and the last readings of controllers and lets a user ask for a fresh reading.
 * The time of a reading isn't the time of the call: lastReadOf works out the moment of the last
 * report, and runDataOf takes the readings of that moment. A read request merely notes a time
 * slightly ahead, which lastReadOf takes into account once it has passed.
 */
import { round } from 'es-toolkit';

import { refuse, type Call } from '../answer';
import { list, micro, simple } from '../micro';
import { formatTime, MINUTE, SECOND, thisSecond } from '../world/clock';
import { demoTable } from '../world/demoTable';
import { deviceUnder, equipmentOf, type Equipment } from '../world/equipment';
import { episodesOf } from '../world/plant/episodes';
import { isOnline, lostLinkAt } from '../world/plant/links';
import { measuresOf } from '../world/plant/measuresOf';
import { readingOf } from '../world/readings';

const State = { online: '1', offline: '2', alarm: '3' };

/** How often a controller reports by itself, and how long it takes when it is asked. */
const REPORTS_EVERY = 15 * MINUTE;
const READING_TAKES = 2 * SECOND;

/** By device: the times at which it was, or is about to be, read on request. */
const requested = demoTable(() => new Map<number, number[]>());

/**
 * Offline wins over an alarm. An episode counts from its start up to, but not including, its end.
 */
function stateOf(device: Equipment) {
  if (!isOnline(device)) return State.offline;
  return episodesOf(device).some(({ from, to }) => from <= Date.now() && Date.now() < to) ? State.alarm : State.online;
}

/**
 * Reports fall on whole quarters of an hour, up to the last millisecond with a link. If the link
 * went at 10:15:00, heardUntil is 10:14:59.999 and the last report 10:00; a request due at
 * 10:09:32 would then win. One that is still ahead is filtered out.
 */
function lastReadOf(device: Equipment) {
  const heardUntil = (lostLinkAt(device, Date.now())?.from ?? Date.now() + 1) - 1;
  const onRequest = requested().get(device.id) ?? [];
  return Math.max(heardUntil - (heardUntil % REPORTS_EVERY), ...onRequest.filter(time => time <= heardUntil));
}

function runDataOf(device: Equipment) {
  const time = lastReadOf(device);
  return Object.entries(measuresOf(device)).flatMap(([measuretag, { name, unit, className }]) => {
    const value = readingOf(device, measuretag, time);
    if (value === undefined) return [];
    const converted = measuretag === 'GEN_RUN' ? { ischange: '1', cvalue: value ? '运行' : '停止' } : { ischange: '0' };
    // Cumulative measures are shown as whole numbers, others with up to two decimals.
    const shown = String(round(value, className === 'Cumulant' ? 0 : 2));
    return { measuretag, measurename: name, value: shown, ...converted, unit, time: formatTime(time) };
  });
}

const deviceOf = ({ user, number }: Call) => deviceUnder(user.orgNo, number('sbid')) ?? refuse('设备不存在或无权查看');

export default () => {
  const at = 'tqfcommon-microservice-business/wywl/';

  micro.post(`${at}queryHdKzqInfo`, ({ user }) =>
    list(equipmentOf(user.orgNo, 'Controller').map(device => ({ sbid: String(device.id), kzqstatus: stateOf(device) }))),
  );
  micro.post(`${at}queryDevTagsAndRunDatas`, call => list(runDataOf(deviceOf(call))));
  micro.post(`${at}asynReadRunData`, call => {
    const device = deviceOf(call);
    if (!isOnline(device)) refuse('控制器离线');
    requested().set(device.id, [...(requested().get(device.id) ?? []), thisSecond() + READING_TAKES]);
    return simple('读取命令已下发');
  });
};
