/*
 * Builds the field values of demo tickets for switching operations and safety precautions. The
 * ticket builders take a `Work`, fill the roles from its leader and crew, and lay texts, times and
 * a table of operations beside them in one plain object; nothing is stored here. The step of the
 * work decides how finished a ticket looks: once it is `ARCHIVED` the operations are ticked and
 * have a beginning and an end.
 */
import { ARCHIVED } from '~/core/ticket/model/names';
import { SafetyPrecautionType } from '~/services/safe-production-standard/kinds/safetyPrecaution';

import { DAY, formatTime, MINUTE } from '../clock';
import type { User } from '../organisations';
import { demoFile } from '../storage';
import type { Work } from './seedTickets';

// What the demo's switching tickets say, and which operations they list.

const breakerOf = (device: string) => (device.endsWith('开关') ? device : `${device}电源侧断路器`);

/**
 * The order carries meaning: the breaker is opened and checked before the isolating switches,
 * which must not break a load, and the earth goes on after the test for voltage. `checkedTwice`
 * names the opposite as dangers. A device whose name ends in 开关 is its own breaker; for another,
 * `breakerOf` adds 电源侧断路器 to the name.
 */
const takingOut = (device: string) => [
  `核对${device}的双重名称`,
  `拉开${breakerOf(device)}`,
  `检查${breakerOf(device)}确在分闸位置`,
  `拉开${device}两侧隔离开关`,
  `验明${device}确无电压`,
  `在${device}电源侧装设接地线，悬挂标示牌`,
];

/**
 * A role becomes two fields: `{ fly: second }` gives `flyId` with the user number and `flyName`
 * with the name. So a key here must be the exact prefix of the ticket's fields.
 */
const inRoles = (roles: Readonly<Record<string, User>>) =>
  Object.fromEntries(
    Object.entries(roles).flatMap(([role, { userNo, userName }]) => [
      [`${role}Id`, userNo],
      [`${role}Name`, userName],
    ]),
  );

/** A time ahead of the work, at which the ticket was written or ordered. It lies in the past, also for tomorrow's work. */
const daysBefore = ({ start, nth }: Work) => formatTime(start - 3 * DAY + (7 * nth + 5) * MINUTE);

/** Only a finished ticket says when its operations began and ended. */
function operated({ start, step }: Work, [began, ended] = ['czKssj', 'czJssj']) {
  // Unless the ticket is archived this is `false`, and spreading `false` adds nothing, so both
  // times stay undefined. An archived ticket that starts at 08:00 ends at 08:45.
  const times = step === ARCHIVED && { [began]: formatTime(start), [ended]: formatTime(start + 45 * MINUTE) };
  return { czKssj: undefined, czJssj: undefined, ...times };
}
/**
 * `operated` takes the pair by place, the beginning first. With these names the two camel-case
 * fields are still in the result, undefined.
 */
const IN_SNAKE_CASE: [string, string] = ['cz_kssj', 'cz_jssj'];

/**
 * A name in `ticks` becomes a field of the row, '1' on an archived ticket and '0' before;
 * `checkedTwice` passes two names to get two ticks per operation.
 */
const operations = ({ step }: Work, items: readonly string[], ticks = ['isExecute']) =>
  items.map(czxm => ({ czxm, bz: '', ...Object.fromEntries(ticks.map(tick => [tick, step === ARCHIVED ? '1' : '0'])) }));

/** Every other ticket has a picture from the step before. */
export const pictured = ({ nth }: Work, picture: string) => ({ attachUrl: nth % 2 === 1 ? [demoFile(picture)] : [] });

/** One ticket takes a whole station out, feeder by feeder. */
function outageOf({ step, nth, device }: Work) {
  if (step !== 'zj' || nth !== 1) return { czrw: '由运行转检修', items: takingOut(device.name) };
  // Counts from 101 to 120. With six operations for a feeder the ticket lists 120 rows, against
  // six for a single device.
  const feeders = Array.from({ length: 20 }, (_, at) => `10kV ${101 + at}出线`);
  return { czrw: '及 10kV 全部出线由运行转检修', items: feeders.flatMap(takingOut) };
}

/** Each operation is checked before and after. */
const checkedTwice = (work: Work, items: readonly string[]) => ({
  flTime: formatTime(work.start - 30 * MINUTE),
  wxdfx: '走错间隔；带负荷拉隔离开关；带电装设接地线',
  ...operated(work),
  tables: { Czbz: operations(work, items, ['isCzqjc', 'isCzhjc']) },
});

export function draftedSwitching(work: Work) {
  const { leader, crew } = work;
  // The leader steps in where the crew is too short: with a crew of one, `second` is the leader,
  // so no role is left without a user.
  const [first = leader, second = leader] = crew;
  // The task and the operations come from one call, so that the station-wide ticket has both the
  // wider wording and the longer list.
  const { czrw, items } = outageOf(work);
  return { ...inRoles({ fly: second, sly: leader, jhy: leader, czy: first }), czrw, ...checkedTwice(work, items) };
}

export function issuedSwitching(work: Work) {
  const { device, leader, crew, hasPassed } = work;
  const [first = leader, second = leader] = crew;
  return {
    // Until it is permitted nobody has been handed the ticket as its operator.
    ...inRoles({ qfr: second, fly: second, sly: first, jhy: first, ...(!hasPassed('xk') && { czy: leader }) }),
    qfResult: '1',
    czrw: '由运行转检修',
    ...pictured(work, 'switchgear.jpg'),
    ...checkedTwice(work, takingOut(device.name)),
  };
}

function ordered(work: Work) {
  const { leader, crew, start } = work;
  const [first = leader, second = leader] = crew;
  // The order is dated by `daysBefore`, three days ahead of the start and some minutes later, so
  // that tickets differ: `nth` 2 adds 19 minutes. The planned time of the operation is the start
  // itself.
  return { ...inRoles({ yfddy: second, yfjsr: first, tpr: leader }), yfTime: daysBefore(work), ydczTime: formatTime(start) };
}

export function substationSwitching(work: Work) {
  const { czrw, items } = outageOf(work);
  return {
    ...ordered(work),
    czrw,
    ...operated(work, IN_SNAKE_CASE),
    ...pictured(work, 'switchgear.jpg'),
    tables: { Czbz: operations(work, items) },
  };
}

export function pvSwitching(work: Work) {
  const { name } = work.device;
  const items = [
    `核对${name}的名称和编号`,
    `断开${name}的出线开关`,
    `断开${name}的进线开关`,
    `验明${name}确无电压`,
    '悬挂“禁止合闸，有人工作！”标示牌',
  ];
  // The rows are filed under `czbz` in lower case here, unlike the other builders. `rowsOf` looks
  // a table up by its exact `of`, so the spelling counts.
  return {
    ...ordered(work),
    czrw: '由运行转停用',
    ...operated(work),
    tables: { czbz: operations(work, items), files: [{ attachUrl: demoFile('panels.jpg'), fileName: '操作现场.jpg' }] },
  };
}

export function feederSwitching(work: Work) {
  const { site, device, leader, crew, start } = work;
  const [first = leader, second = leader] = crew;
  // The picture is spread in after `sh` has been passed; before that there is no `attachUrl` at
  // all, not even an empty list.
  return {
    ...inRoles({ flr: second, slr: first, kpr: leader }),
    xlId: String(site.id),
    xlName: site.name,
    gzpNo: `PDYZ${formatTime(start - 4 * DAY, 'YYYYMMDD')}001`,
    czdd: `${site.name}${device.name}处`,
    czrw: '由运行转检修',
    kpTime: daysBefore(work),
    ...operated(work, IN_SNAKE_CASE),
    ...(work.hasPassed('sh') && pictured(work, 'tower.jpg')),
    tables: { Czbz: operations(work, takingOut(device.name)) },
  };
}

export function precautions(work: Work) {
  const { device, leader, crew, start, nth } = work;
  const [first = leader, second = leader] = crew;
  // Goes in pairs: 0 and 1 mount, 2 and 3 unmount, 4 mounts again. As `pictured` goes by odd
  // numbers, both kinds occur with a picture and without.
  const mounts = nth % 4 < 2;
  // Taking down reverses the order of putting up: the fence and sign go first, then the earth, and
  // a last look at the site follows.
  const items = mounts
    ? [`验明${device.name}确无电压`, `在${device.name}电源侧装设 01 号接地线`, '装设围栏，悬挂“止步，高压危险！”标示牌']
    : ['拆除围栏和标示牌', `拆除${device.name}电源侧 01 号接地线`, '检查现场确无遗留物'];
  return {
    ...inRoles({ gzpQfr: second, spr: first, tpr: leader, hbddy: second, hbr: first }),
    taskType: mounts ? SafetyPrecautionType.mount : SafetyPrecautionType.unmount,
    gzpTaskNo: `YZ${formatTime(start - 4 * DAY, 'YYYYMMDD')}001`,
    sdgzpTime: daysBefore(work),
    czrw: mounts ? '装设安全措施' : '拆除安全措施',
    ...operated(work),
    ...pictured(work, 'switchgear.jpg'),
    tables: { Czbz: operations(work, items) },
  };
}
