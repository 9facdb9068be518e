/*
 * Answers the calls that count, group, list and settle the hidden dangers a user may see. Queries
 * start from `dangersOf`, which narrows to one enterprise or takes the user's whole organisation,
 * and then shape the result for their reply. Calls about one danger name it by the device, type
 * and rule name that `getYhList` handed out, and `askedDanger` looks it up again. Settling is
 * passed on to `handleHiddenDanger`; nothing is kept here.
 */
import { groupBy, uniqBy } from 'es-toolkit';
import { z } from 'zod';

import { refuse, type Call } from '../../answer';
import { entity, list, micro, simple } from '../../micro';
import { formatTime } from '../../world/clock';
import { deviceUnder } from '../../world/equipment';
import { curveAround, handleHiddenDanger, hiddenDangersUnder, rules, type HiddenDanger, type Rule } from '../../world/hiddenDangers';
import type { PlantEvent } from '../../world/plant/events';
import { measuresOf } from '../../world/plant/measuresOf';
import { enterpriseRecord, factoryIdOf, orgNameOf, PD_MANAGEMENT } from './enterprises';

const SUMMARIES = `${PD_MANAGEMENT}/hiddenDanger`;
const HANDLING = 'pdm-microservice-business/pdm/hiddenDanger';

const IGNORE = '10';

/** Those of the enterprise that a call names, or else all that the user sees. */
function dangersOf({ user, args }: Call) {
  if (!args.factoryId) return hiddenDangersUnder(user.orgNo);
  const station = deviceUnder(user.orgNo, Number(args.factoryId));
  return station?.className === 'FactoryStation' ? hiddenDangersUnder(station.orgNo) : refuse('企业不存在或无权查看');
}

/**
 * Gives `undefined` when no danger matches, and the callers differ on that: the event query
 * replies with an empty list, the handling refuses. `factoryId` is demanded but not picked out,
 * since `dangersOf` takes it from the call.
 */
function askedDanger(call: Call) {
  const { devId, type, ruleName } = call.read({ factoryId: z.string().min(1), devId: z.string(), type: z.string(), ruleName: z.string() });
  return dangersOf(call).find(({ device, rule }) => String(device.id) === devId && rule.type === type && rule.ruleName === ruleName);
}

/**
 * Follows the order of `rules` and leaves out a rule without dangers. Nothing is sorted here, so
 * `lastTime` relies on the first event of the first danger being the latest.
 */
const overviewOf = (dangers: HiddenDanger[]) =>
  Object.values(rules).flatMap(rule => {
    // Compares by identity, so a danger must carry the very object that stands in `rules`.
    const ofType = dangers.filter(danger => danger.rule === rule);
    const [latest] = ofType[0]?.events ?? [];
    const { type, typeName, description } = rule;
    return latest ? [{ type, typeName, description, lastTime: formatTime(latest.from), num: ofType.length }] : [];
  });

const listRecord = ({ device, rule: { type, ruleName, description, suggestion }, events }: HiddenDanger) => ({
  devId: String(device.id),
  devName: device.name,
  ruleId: `R${type}`,
  ruleName,
  type,
  description,
  suggestion,
  num: String(events.length),
});

/**
 * A group has at least one danger, so its first device can speak for the enterprise.
 */
const groupsOf = (dangers: HiddenDanger[]) =>
  Object.values(groupBy(dangers, ({ device }) => device.orgNo)).map(ofFactory => {
    const { device } = ofFactory[0]!;
    return { factoryId: factoryIdOf(device), factoryName: orgNameOf(device), yhList: ofFactory.map(listRecord) };
  });

function eventRecord(event: PlantEvent, rule: Rule) {
  const { tag, limit, points } = curveAround(event, rule);
  const { name: tagName = tag, unit = '' } = measuresOf(event.device)[tag] ?? {};
  // Needs a point at the exact start of the event; without one the text leaves the value out. A
  // measure "A" at 95% against a limit of 90% that is still beyond it reads "A95%，超过限值90%，尚未恢复".
  const value = points.find(({ time }) => time === event.from)?.value;
  const end = event.to <= Date.now() ? `${formatTime(event.to, 'HH:mm')}恢复` : '尚未恢复';
  // The axis, data and daily lists run in parallel, one entry per point, while `hdPointMap` holds
  // just the times beyond the limit.
  return {
    uuid: event.id,
    ruleId: `R${rule.type}`,
    occurrenceTime: formatTime(event.from),
    content: `${tagName}${value == null ? '' : `${value}${unit}，`}${rule.isFloor ? '低于' : '超过'}限值${limit}${unit}，${end}`,
    tags: [{ tag, tagName, unit }],
    xAxisMap: { [tag]: points.map(({ time }) => formatTime(time)) },
    dataMap: { [tag]: points.map(point => point.value) },
    hdPointMap: { [tag]: points.filter(({ isBeyond }) => isBeyond).map(({ time }) => formatTime(time)) },
    dailyMap: { [tag]: points.map(({ usual }) => usual) },
  };
}

export default () => {
  micro.post(`${SUMMARIES}/getHdNum`, call => entity(dangersOf(call).length));
  micro.post(`${SUMMARIES}/overview`, call => list(overviewOf(dangersOf(call))));
  micro.post(`${SUMMARIES}/getYhList`, call => {
    const type = call.text('type');
    return list(groupsOf(dangersOf(call).filter(({ rule }) => rule.type === type)));
  });
  micro.post(`${SUMMARIES}/getFactoryListForYh`, call =>
    list(uniqBy(dangersOf(call), ({ device }) => device.orgNo).map(({ device }) => enterpriseRecord(device))),
  );

  micro.post(`${HANDLING}/v2/handle/queryYhclEventList`, call => {
    const danger = askedDanger(call);
    return list(danger?.events.map(event => eventRecord(event, danger.rule)) ?? []);
  });
  micro.post(`${HANDLING}/handle/batchHandleEvent`, call => {
    const { result, ignoreDays } = call.read({
      result: z.enum([IGNORE, '20', '30']),
      reason: z.enum(['01', '02', '03']).optional(),
      ignoreDays: z.coerce.number().int().nonnegative().optional(),
    });
    // The days count for `IGNORE` alone; with another result they are dropped even if the call
    // sends them.
    handleHiddenDanger(askedDanger(call) ?? refuse('该隐患已被处理'), result === IGNORE ? ignoreDays : undefined);
    return simple('处理成功');
  });
};
