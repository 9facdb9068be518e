/** @jest-environment node */
import dayjs from 'dayjs';
import { uniq } from 'es-toolkit';

import { alarmsUnder, currentAlarmsUnder } from '~/backend/world/alarms';
import { DAY, formatTime } from '~/backend/world/clock';
import { equipment } from '~/backend/world/equipment';
import { switchBreaker } from '~/backend/world/plant/breakers';
import { call } from '~/core/api/call';
import { confirmAlarm, queryAlarms } from '~/core/api/legacy/alarmService';
import { startLocalBackEnd } from '~/core/testing/localBackEnd';
import { getAlarmCount, getAlarms, getHistoricalAlarms, postAlarmConfirm, postBatchAlarmConfirm } from '~/new-app/features/alarm/endpoints';
import { getDeviceMeasureHistory } from '~/new-app/features/device-monitor/endpoints';

import { confirmCurrentAlarms, currentAlarmPage, historyAlarmPage } from './endpoints';
import { readSoapAlarms } from './readSoapAlarms';

const backEnd = startLocalBackEnd();
beforeEach(() => backEnd.signIn('demonew'));

/** Wide enough for China's today in any zone. */
const days = { startDate: new Date(Date.now() - 70 * DAY), endDate: new Date(Date.now() + 2 * DAY) };
const branch = { orgNo: '1100', orgType: '30', ...days, pageNo: 1, pageSize: 1000 };
const period = { startTime: '2023-01-01 00:00:00', endTime: formatTime(Date.now() + DAY), isReturn: null, page: 0, limit: 1000 };

/** What the three services list as current, each alarm as its id and whether it is confirmed. */
async function listed() {
  const lists = [(await call(getAlarms, branch)).list, (await call(currentAlarmPage, 0)).list];
  const bySoap = (await readSoapAlarms(await queryAlarms('1000', '1100'))).map(alarm => ({ ...alarm, soeid: alarm.soeId }));
  const [first, ...others] = [...lists, bySoap].map(list => list.map(({ soeid, isProcessed }) => `${soeid} ${isProcessed}`).sort());
  expect(others).toEqual([first, first]);
  expect(await call(getAlarmCount, undefined)).toBe(first!.length);
  return first!;
}

test('all services tell the same alarms, and a confirmation by any shows in all', async () => {
  const current = currentAlarmsUnder('1100');
  expect(current.length).toBeGreaterThan(50);
  expect(uniq(alarmsUnder('1100').map(({ level }) => level)).sort()).toEqual([0, 1, 2, 3]);
  expect(alarmsUnder('110010')).toEqual([]);
  const [lasting, returned] = [false, true].map(isReturn => current.find(alarm => alarm.isReturn === isReturn && !alarm.confirmedAt)!.id);
  expect(await listed()).toEqual(expect.arrayContaining([`${lasting} false`, `${returned} false`]));

  await confirmAlarm(lasting!, 'demonew');
  await call(postAlarmConfirm, String(returned));
  const after = await listed();
  expect(after).toContain(`${lasting} true`);
  expect(after).toHaveLength(current.length - 1);

  await call(confirmCurrentAlarms);
  expect((await listed()).filter(line => line.endsWith('false'))).toEqual([]);
  expect(currentAlarmsUnder('1200').some(({ confirmedAt }) => !confirmedAt)).toBe(true);
});

test('searches heed their parameters, and both histories agree', async () => {
  const search = { ...branch, orgNo: '110001', orgType: '04', alarmLevels: ['2', '3'], appCode: 'BM001' };
  const { list } = await call(getAlarms, search);
  expect(uniq(list.map(alarm => `${alarm.orgNo} ${alarm.appCodeName} ${alarm.eventLevel}`)).sort()).toEqual([
    '110001 配电运维 2',
    '110001 配电运维 3',
  ]);
  await call(postBatchAlarmConfirm, search);
  expect(await call(getAlarms, { ...search, isProcessed: false })).toMatchObject({ list: [], totalPage: 0 });
  expect((await call(getAlarms, { ...branch, isProcessed: false })).totalCount).toBeGreaterThan(20);

  const history = await call(getHistoricalAlarms, { ...branch, alarmLevels: ['3'] });
  const { result, total } = await call(historyAlarmPage, { ...period, orgNo: '1100', level: '3' });
  expect(result?.map(({ soeId }) => soeId)).toEqual(history.list.map(({ soeid }) => soeid));
  expect(total).toBe(history.totalCount);
});

test("another's alarms are neither shown nor confirmed", async () => {
  const unconfirmed = (orgNo: string) => currentAlarmsUnder(orgNo).filter(({ confirmedAt }) => !confirmedAt);
  const [own, foreign] = ['1100', '1200'].map(orgNo => String(unconfirmed(orgNo)[0]!.id));
  const before = unconfirmed('1000').length;
  expect((await call(getAlarms, { ...branch, orgNo: '1200' })).list).toEqual([]);
  expect(await call(getAlarmCount, '1200')).toBeNull();
  await expect(call(historyAlarmPage, { ...period, orgNo: '1200' })).rejects.toThrow('无权');
  await expect(call(postBatchAlarmConfirm, { ...branch, orgNo: '1200' })).rejects.toThrow('无权');
  await expect(call(postAlarmConfirm, [own!, foreign!])).rejects.toThrow('无权');
  await expect(confirmAlarm('7', 'demo')).rejects.toThrow('告警不存在');
  expect(unconfirmed('1000')).toHaveLength(before);
});

test('an opened breaker is the newest alarm, which returns when it closes', async () => {
  const feeder = equipment().get(11000107)!;
  const newest = async () => (await call(getAlarms, branch)).list[0]!;
  switchBreaker(feeder, false);
  const opened = await newest();
  expect(opened).toMatchObject({ devId: feeder.id, eventLevel: 3, alarmValue: '0', isReturn: false, isProcessed: false });
  switchBreaker(feeder, true);
  expect(await newest()).toMatchObject({ soeid: opened.soeid, isReturn: true });
});

test("the curve of an alarm's day holds its value at its time", async () => {
  const { list } = await call(getAlarms, { ...branch, orgNo: '110001', orgType: '04' });
  for (const { devId: deviceId, measureTag, alarmTime, alarmValue } of list) {
    const day = dayjs(alarmTime);
    const window = { startDate: day.startOf('day').toDate(), endDate: day.endOf('day').toDate() };
    const { data } = await call(getDeviceMeasureHistory, { deviceId, measureTag, ...window });
    expect(data).toContainEqual({ time: day.format('YYYY-MM-DD HH:mm:ss'), value: alarmValue || undefined });
    expect(data.some(({ value }) => value)).toBe(true);
  }
  expect(list.length).toBeGreaterThan(3);
});
