/*
 * Defines four work tickets, two for substations and two for lines, with the functions that write
 * the texts of their demo tickets. Each function takes a Work and returns the ticket's own fields,
 * with the rows of its sub-tables under tables. overhaul and lineRepair ask hasPassed how far the
 * ticket has come, so that later entries stay out of an early one; liveTest and treeCutting return
 * the same at any step.
 */
import { circuitFirst } from '~/services/safe-production/kinds/circuitFirst';
import { circuitSecond } from '~/services/safe-production/kinds/circuitSecond';
import { stationFirst } from '~/services/safe-production/kinds/stationFirst';
import { stationSecond } from '~/services/safe-production/kinds/stationSecond';

import { formatTime, HOUR } from '../clock';
import { defineTickets } from '../tickets/defineTickets';
import type { Work } from '../tickets/seedTickets';

/**
 * One row for a period of work that ends 7.5 hours after it starts: from 08:30 to 16:00. Both ends
 * are confirmed by the same two people, the work's leader and a fixed demo user.
 */
export function periodOf({ leader: { userNo, userName }, start }: Work) {
  // flatMap removes one level of nesting only, so the result is a flat list of eight key and value
  // pairs, such as kg_gzfzr_id with the leader's number, ready for Object.fromEntries.
  const confirmed = ['kg_gzfzr', 'kg_gzxkr', 'sg_gzfzr', 'sg_gzxkr'].flatMap(who => [
    [`${who}_id`, who.endsWith('gzfzr') ? userNo : 'demomfa'],
    [`${who}_name`, who.endsWith('gzfzr') ? userName : '周建国'],
  ]);
  return { kg_time: formatTime(start), sg_time: formatTime(start + 7.5 * HOUR), ...Object.fromEntries(confirmed) };
}

/**
 * The ticket fills up as it moves on: the row of notes appears after 'qf', its supplement after
 * 'xk', and the executed marks and the period after 'zj'. These answers come only from
 * work.hasPassed, so a caller can shift the moments by passing another function.
 */
export function overhaul(work: Work) {
  const { site, device, hasPassed } = work;
  const measure = (aqcs_type: string, conent: string) => ({ aqcs_type, conent, is_execute: hasPassed('zj') ? '1' : '0' });
  const note = {
    zysx: '相邻间隔设备带电运行，与带电部分保持 1.5 m 以上的安全距离',
    bc_zysx: hasPassed('xk') ? '相邻间隔已悬挂红布幔' : '',
  };
  return {
    gzscmc: `${site.name} ${device.name}`,
    tables: {
      Gzrw: ['停电检修、清扫', '预防性试验'].map(job => ({ gzdd: `${device.name}间隔`, gznr: device.name + job })),
      Aqcs: [
        measure('10', `拉开${device.name}各侧断路器`),
        measure('10', `拉开${device.name}各侧隔离开关`),
        measure('20', `在${device.name}电源侧装设 01 号接地线`),
        measure('30', '在工作地点四周装设围栏，悬挂“止步，高压危险！”标示牌'),
      ],
      Zysx: hasPassed('qf') ? [note] : [],
      Mrksg: hasPassed('zj') ? [periodOf(work)] : [],
    },
  };
}

export const liveTest = ({ site, device }: Work) => ({
  gzscmc: `${site.name} ${device.name}`,
  gztj: '不停电',
  zysx: '与带电设备保持安全距离，严禁误碰运行设备',
  tables: { Gzrw: [{ gzdd: `${device.name}间隔`, gznr: `${device.name}红外测温、局部放电检测` }] },
});

/**
 * After 'zj' the closing fields repeat the earth wires of Ygjdx, whose numbers come from the
 * index: 0 gives XL-01 and 1 gives XL-02. A third side there would also need a change to the list
 * and to the count of '2'.
 */
const lineRepair = ({ site, device, hasPassed }: Work) => ({
  gzscmc: `${site.name} ${device.name}`,
  aqcs_xgsbmc: `拉开${site.name}两侧断路器和隔离开关`,
  aqcs_blddxl: '同杆架设的另一回线路带电',
  aqcs_zysx: '登杆前核对线路名称和杆号，高处作业系好安全带',
  xcaqcs_jckyjaqcs: '跨越乡道处设专人看守',
  xcaqcs_qtaqcshzysx: '杆塔下方装设围栏',
  ...(hasPassed('zj') && { wg_xcsgjdx: 'XL-01、XL-02', wg_xcsgjdx_zs: '2', is_ylgjqc: '0' }),
  tables: {
    Gzrw: [{ gzdd: device.name, gznr: '更换绝缘子串，紧固引流线夹' }],
    Ygjdx: ['小号侧', '大号侧'].map((side, at) => ({ sdline_name: site.name, sdpole_name: device.name + side, jdxbh: `XL-0${at + 1}` })),
  },
});

const treeCutting = ({ site, device }: Work) => ({
  zysx: '线路带电，树枝与导线保持 4 m 以上的距离',
  tables: { Gzrw: [{ dev_name: site.name, gzdd: `${device.name}附近`, gznr: '线路走廊树障清理' }] },
});

const inSubstation = { messageKind: 'aqsc_gzp', about: ['substation_name', 'dev_name'] };
const onLine = { messageKind: 'aqsc_gzp', about: ['sdline_name', 'dev_name'] };

export const workTickets = {
  stationFirst: defineTickets({
    ...inSubstation,
    kind: stationFirst,
    code: 'AQSC_BDYZGZP_LC',
    title: '变电站第一种工作票',
    prefix: 'BDYZ',
    whose: { qf: ['tjqfr'], js: ['tjjsr'], xk: ['tjxkr'], zj: ['xk_gzfzr', 'gzfzr'] },
    demo: { seed: 1401, atEachStep: 5, site: 'Substation', textsOf: overhaul },
  }),
  stationSecond: defineTickets({
    ...inSubstation,
    kind: stationSecond,
    code: 'AQSC_BDEZGZP_LC',
    title: '变电站第二种工作票',
    prefix: 'BDEZ',
    whose: { qf: ['tjqfr'], xk: ['tjxkr'], zj: ['xk_gzfzr', 'gzfzr'] },
    demo: { seed: 1402, atEachStep: 2, site: 'Substation', textsOf: liveTest },
  }),
  circuitFirst: defineTickets({
    ...onLine,
    kind: circuitFirst,
    code: 'AQSC_XLYZGZP_LC',
    title: '电力线路第一种工作票',
    prefix: 'XLYZ',
    whose: { qf: ['tjqfr'], xk: ['tjxkr'], xlxk: ['xk_tjxlxkr'], zj: ['xlxk_tjzjr', 'gzfzr'] },
    demo: { seed: 1403, atEachStep: 2, site: 'SDLine', textsOf: lineRepair },
  }),
  circuitSecond: defineTickets({
    ...onLine,
    kind: circuitSecond,
    code: 'AQSC_XLEZGZP_LC',
    title: '电力线路第二种工作票',
    prefix: 'XLEZ',
    whose: { qf: ['tjqfr'], zj: ['tjxkr', 'gzfzr'] },
    demo: { seed: 1404, atEachStep: 2, site: 'SDLine', textsOf: treeCutting },
  }),
};

export default Object.values(workTickets);
