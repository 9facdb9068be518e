import { backBrake } from '~/services/safe-production-standard/kinds/backBrake';
import { backBrakeNetwork } from '~/services/safe-production-standard/kinds/backBrakeNetwork';
import { backBrakeNew, backBrakePhotovoltaic } from '~/services/safe-production-standard/kinds/backBrakeNew';
import { safetyPrecaution, SafetyPrecautionType } from '~/services/safe-production-standard/kinds/safetyPrecaution';
import { stationFirst } from '~/services/safe-production-standard/kinds/stationFirst';
import { stationSecond } from '~/services/safe-production-standard/kinds/stationSecond';
import { ARCHIVED } from '~/services/safe-production/ticket/model/names';

import { DAY, formatTime, MINUTE } from '../clock';
import type { User } from '../organisations';
import { demoFile } from '../storage';
import { defineTickets } from '../tickets/defineTickets';
import type { Work } from '../tickets/seedTickets';
import { takingOut } from './operationTickets';
import { liveTest, overhaul } from './workTickets';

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
  const times = step === ARCHIVED && { [began]: formatTime(start), [ended]: formatTime(start + 45 * MINUTE) };
  return { czKssj: undefined, czJssj: undefined, ...times };
}
const IN_SNAKE_CASE: [string, string] = ['cz_kssj', 'cz_jssj'];

const operations = ({ step }: Work, items: readonly string[], ticks = ['isExecute']) =>
  items.map(czxm => ({ czxm, bz: '', ...Object.fromEntries(ticks.map(tick => [tick, step === ARCHIVED ? '1' : '0'])) }));

/** Every other ticket has a picture from the step before. */
const pictured = ({ nth }: Work, picture: string) => ({ attachUrl: nth % 2 === 1 ? [demoFile(picture)] : [] });

function switching(work: Work) {
  const { device, leader, crew, start, hasPassed } = work;
  const [first = leader, second = first] = crew;
  return {
    // Until it is permitted nobody has been handed the ticket as its operator.
    ...inRoles({ qfr: second, fly: second, sly: first, jhy: first, ...(!hasPassed('xk') && { czy: leader }) }),
    qfResult: '1',
    flTime: formatTime(start - 30 * MINUTE),
    czrw: '由运行转检修',
    wxdfx: '走错间隔；带负荷拉隔离开关；带电装设接地线',
    ...operated(work),
    ...pictured(work, 'switchgear.jpg'),
    tables: { Czbz: operations(work, takingOut(device.name), ['isCzqjc', 'isCzhjc']) },
  };
}

function ordered(work: Work) {
  const { leader, crew, start } = work;
  const [first = leader, second = first] = crew;
  return { ...inRoles({ yfddy: second, yfjsr: first, tpr: leader }), yfTime: daysBefore(work), ydczTime: formatTime(start) };
}

function substationSwitching(work: Work) {
  // One ticket takes a whole station out, feeder by feeder.
  const isLong = work.step === 'zj' && work.nth === 1;
  const devices = isLong ? Array.from({ length: 20 }, (_, at) => `10kV ${101 + at}出线`) : [work.device.name];
  return {
    ...ordered(work),
    czrw: isLong ? '及 10kV 全部出线由运行转检修' : '由运行转检修',
    ...operated(work, IN_SNAKE_CASE),
    ...pictured(work, 'switchgear.jpg'),
    tables: { Czbz: operations(work, devices.flatMap(takingOut)) },
  };
}

function pvSwitching(work: Work) {
  const { name } = work.device;
  const items = [
    `核对${name}的名称和编号`,
    `将${name}停机`,
    `断开${name}交流侧开关`,
    `断开${name}直流侧开关`,
    '悬挂“禁止合闸，有人工作！”标示牌',
  ];
  return {
    ...ordered(work),
    czrw: '由运行转停用',
    ...operated(work),
    tables: { czbz: operations(work, items), files: [{ attachUrl: demoFile('panels.jpg'), fileName: '操作现场.jpg' }] },
  };
}

function feederSwitching(work: Work) {
  const { site, device, leader, crew, start } = work;
  const [first = leader, second = first] = crew;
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

function precautions(work: Work) {
  const { device, leader, crew, start, nth } = work;
  const [first = leader, second = first] = crew;
  const mounts = nth % 4 < 2;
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

/** Here the notes come from the office with the ticket, and measures and work follow the permit. */
const permittedOverhaul = (work: Work) => ({
  ...overhaul({ ...work, hasPassed: step => step === 'qf' || work.hasPassed('xk') }),
  ...pictured(work, 'transformer.jpg'),
});

const inSubstation = { site: 'Substation', atEachStep: 4, mostlyMine: true } as const;
const reviewed = { sh: ['tjshr'], zj: ['tjzjr'] };
const aboutWork = ['substation_name', 'dev_name'];
const aboutOperation = [...aboutWork, 'czrw'];

/** The tickets of the standard substation service, and the PV service's switching ticket. */
export const standardTickets = {
  stationFirst: defineTickets({
    kind: stationFirst,
    code: 'PTM_BDYZGZP_LC',
    title: '变电站第一种工作票',
    prefix: 'YZ',
    messageKind: 'ptm_bdyzgzp',
    about: aboutWork,
    whose: { qf: ['tjqfr'], js: ['tjjsr'], xk: ['tjxkr'], zj: ['xk_tjzjr'] },
    demo: { ...inSubstation, seed: 1621, textsOf: permittedOverhaul },
  }),
  stationSecond: defineTickets({
    kind: stationSecond,
    code: 'PTM_BDEZGZP_LC',
    title: '变电站第二种工作票',
    prefix: 'EZ',
    messageKind: 'ptm_bdezgzp',
    about: aboutWork,
    whose: { qf: ['tjqfr'], xk: ['tjxkr'], zj: ['xk_tjzjr'] },
    demo: { ...inSubstation, seed: 1622, textsOf: liveTest },
  }),
  backBrake: defineTickets({
    kind: backBrake,
    code: 'PTM_BDDZCZP_LC',
    title: '倒闸操作票',
    prefix: 'DZ',
    messageKind: 'ptm_bddzczp',
    about: aboutOperation,
    whose: { xk: ['tjxkr'], zj: ['czy'] },
    demo: { ...inSubstation, seed: 1701, ledByMe: true, textsOf: switching },
  }),
  safetyPrecaution: defineTickets({
    kind: safetyPrecaution,
    code: 'PTM_AQCSCZP_LC',
    title: '安全措施操作票',
    prefix: 'AQCS',
    messageKind: 'ptm_aqcsczp',
    about: aboutOperation,
    whose: reviewed,
    demo: { ...inSubstation, seed: 1702, textsOf: precautions },
  }),
  backBrakeNew: defineTickets({
    kind: backBrakeNew,
    code: 'PTM_NEW_BDDZCZP_LC',
    title: '变电倒闸操作票',
    prefix: 'BDDZ',
    about: aboutOperation,
    whose: reviewed,
    demo: { ...inSubstation, seed: 1703, textsOf: substationSwitching },
  }),
  backBrakeNetwork: defineTickets({
    kind: backBrakeNetwork,
    code: 'PTM_PWDZCZP_LC',
    title: '配网倒闸操作票',
    prefix: 'PWDZ',
    about: ['xl_name', 'dev_name', 'czrw'],
    whose: reviewed,
    demo: { ...inSubstation, site: 'Line', seed: 1704, textsOf: feederSwitching },
  }),
  backBrakePhotovoltaic: defineTickets({
    kind: backBrakePhotovoltaic,
    code: 'PVM_DZCZP_LC',
    title: '光伏倒闸操作票',
    prefix: 'GFDZ',
    about: ['epowersystem_name', 'dev_name', 'czrw'],
    whose: reviewed,
    demo: { seed: 1705, site: 'EpowerSystem', atEachStep: 12, mostlyMine: true, textsOf: pvSwitching },
  }),
};

export default Object.values(standardTickets);
