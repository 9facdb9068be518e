/*
 * Defines five kinds of safe-production tickets through `defineTickets` and supplies the texts for
 * their demo records. Each text function takes a `Work` with site, device, people and start time,
 * and returns fields under the ticket's own names. Fields that belong to the end of the job are
 * added only once `hasPassed('zj')` holds, so an unfinished ticket doesn't show results.
 */
import { electricPowerRepair } from '~/services/safe-production/kinds/electricPowerRepair';
import { flameFirst, flameSecond } from '~/services/safe-production/kinds/hotWork';
import { operationDemand } from '~/services/safe-production/kinds/operationDemand';
import { sendWorker } from '~/services/safe-production/kinds/sendWorker';

import { formatTime, MINUTE } from '../clock';
import { defineTickets } from '../tickets/defineTickets';
import type { Work } from '../tickets/seedTickets';
import { draftedSwitching } from '../tickets/switchingTexts';

/**
 * Takes the job and the method first and returns the text function, so both grades of hot work
 * share one text. The number added after `zj` is BDYZ, the start day in eight digits, then 001. An
 * empty crew leaves `dhzxr_name` undefined.
 */
const hotWork =
  (job: string, dhfs: string) =>
  ({ site, device, crew, start, hasPassed }: Work) => ({
    dhzxr_name: crew[0]?.userName,
    dhddjsbmc: `${site.name} ${device.name}`,
    dhgznr: device.name + job,
    dhfs,
    wxdfx: '火花引燃可燃物；烫伤；触电',
    aqcs_sb: '停用动火设备并可靠接地，清除周围 10 m 内的易燃物，封堵电缆孔洞',
    aqcs_dh: '现场配备 2 具干粉灭火器，铺设防火毯，消防监护人全程在场，收工后检查无残留火种',
    ...(hasPassed('zj') && { dydjxgzpbh: `BDYZ${formatTime(start, 'YYYYMMDD')}001` }),
  });

/**
 * The first of the crew is named in `rwbzr_name`; the remark that the earth wires are gone waits
 * for `zj`.
 */
const lineRescue = ({ site, device, crew, hasPassed }: Work) => ({
  dev_type_name: '输电线路',
  qxrw: `${device.name}遭雷击，更换受损绝缘子`,
  zysx: '登杆前核对线路名称和杆号，雷雨时停止作业',
  wxdfx: '高处坠落；感应电伤人',
  rwbzr_name: crew[0]?.userName,
  aqcs: `拉开${site.name}两侧断路器和隔离开关，在作业点两侧装设接地线`,
  ...(hasPassed('zj') && { zj_xcsbzk: '绝缘子已更换，接地线已全部拆除' }),
});

/**
 * `dcsj` is a quarter of an hour before the start: work from 8:00 gives 7:45. The whole crew goes
 * into one field, joined by commas.
 */
const dispatch = ({ site, device, leader, crew, start, hasPassed }: Work) => ({
  asset_type_name: '变电站',
  asset_name: site.name,
  pgr_name: leader.userName,
  spgr_name: crew.map(({ userName }) => userName).join(','),
  dcsj: formatTime(start - 15 * MINUTE),
  gznr: `${device.name}外观检查、标识牌更换`,
  wxdfx: '误入带电间隔',
  zysx: '正确佩戴安全帽，与带电设备保持安全距离',
  ...(hasPassed('zj') && { gzzl: '合格，现场已清理' }),
});

// The app drafts none but the switching ticket, so the demo user finds several of the others at their first step.
const undrafted = { atEachStep: 2, mineAtFirst: 2 };
/**
 * Shared by both grades of hot work. `whose` maps a step to the record fields that name its
 * people.
 */
const ofHotWork = { messageKind: 'aqsc_gzp', about: ['dhgznr'], whose: { qf: ['tjqfr'], xk: ['tjxkr'], zj: ['gzfzr'] } };

/**
 * Within `demo`, `undrafted` is spread first and the ticket's own settings follow. Each kind has
 * its own seed, so one kind's demo data can be changed without redrawing another's. The switching
 * ticket is the only one with `skips`, and has more tickets at each step, 5 instead of 2.
 */
export const operationTickets = {
  operationDemand: defineTickets({
    kind: operationDemand,
    code: 'AQSC_CZP_LC',
    title: '操作票',
    prefix: 'CZP',
    messageKind: 'aqsc_czp',
    about: ['substation_name', 'dev_name', 'czrw'],
    whose: { qf: ['tjqfr'], xk: ['tjxkr'], zj: ['tjzjr'] },
    skips: ['qf'],
    demo: { seed: 1501, atEachStep: 5, site: 'Substation', textsOf: draftedSwitching },
  }),
  flameFirst: defineTickets({
    ...ofHotWork,
    kind: flameFirst,
    code: 'AQSC_DHYZGZP_LC',
    title: '一级动火工作票',
    prefix: 'DHYJ',
    demo: { ...undrafted, seed: 1502, ledByMe: true, site: 'Substation', textsOf: hotWork('电缆沟支架焊接', '电焊') },
  }),
  flameSecond: defineTickets({
    ...ofHotWork,
    kind: flameSecond,
    code: 'AQSC_DHEZGZP_LC',
    title: '二级动火工作票',
    prefix: 'DHEJ',
    demo: { ...undrafted, seed: 1503, ledByMe: true, site: 'Substation', textsOf: hotWork('围栏切割改造', '砂轮切割') },
  }),
  electricPowerRepair: defineTickets({
    kind: electricPowerRepair,
    code: 'AQSC_YJQXD_LC',
    title: '电力线路事故应急抢修单',
    prefix: 'YJQX',
    messageKind: 'aqsc_gzp',
    about: ['qxrw'],
    whose: { xk: ['tjxkr'], zj: ['tjzjr'] },
    demo: { ...undrafted, seed: 1504, site: 'SDLine', textsOf: lineRescue },
  }),
  sendWorker: defineTickets({
    kind: sendWorker,
    code: 'AQSC_PGDGZP_LC',
    title: '派工单',
    prefix: 'PGD',
    messageKind: 'aqsc_gzp',
    about: ['asset_name', 'gznr'],
    whose: { qf: ['tjqfr'], zj: ['zjr'] },
    demo: { ...undrafted, seed: 1505, site: 'Substation', textsOf: dispatch },
  }),
};

export default Object.values(operationTickets);
