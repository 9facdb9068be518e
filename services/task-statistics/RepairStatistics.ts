/*
 * Describes the repair dashboard as data for createDashboard: which counts to fetch, how to lay
 * them out as figures, and which query each figure opens. The period chosen on the dashboard goes
 * to every call, and ofAllTime drops it for the two calls that it wraps.
 */
import type { Endpoint } from '~/core/api/endpoint';

import { createDashboard } from './dashboard/createDashboard';
import { BLUE, completionText, GREY, RED, YELLOW } from './dashboard/figures';
import { countsRow, topRow } from './endpoints';

/** The service takes no period for these counts. */
const ofAllTime = <Counts>(row: Endpoint<object, Counts>): Endpoint<object, Counts> => ({ ...row, send: () => row.send?.({}) ?? {} });

/**
 * The keys under calls become the keys of the summary that blocks receives, and factory and user
 * must be among them for the Top5 pages. A figure's fourth item is the params for the query list;
 * 完成率 has none and so cannot be pressed. Figures without a tab open the list on its first tab.
 */
export const RepairStatistics = createDashboard({
  type: 'repair',
  calls: {
    factory: topRow('REPAIR', 'getRepairFactoryStatistics', 'factoryName'),
    user: topRow('REPAIR', 'getRepairUserStatistics', 'userName'),
    repair: countsRow('REPAIR', 'getRepairResultStatistics', ['finished', 'unfinished']),
    repairTask: ofAllTime(countsRow('REPAIR', 'getRepairTaskStatusStatistics', ['gzsl', 'gzqx', 'gzgd'])),
    debugRecord: ofAllTime(countsRow('REPAIR', 'getDebugRecordResultStatistics', ['finished', 'unfinished'])),
  },
  query: 'RepairStatisticsQuery',
  // prettier-ignore
  blocks: ({ repair, repairTask, debugRecord }, dateLimit) => [
    ['故障情况', [
      ['故障受理', repairTask.gzsl, RED, { tab: 'repair_task', dateLimit, repairTaskFlow: 'gzsl' }],
      ['故障抢修', repairTask.gzqx, YELLOW, { tab: 'repair_task', dateLimit, repairTaskFlow: 'gzqx' }],
      ['归档', repairTask.gzgd, BLUE, { tab: 'repair_task', dateLimit, repairTaskFlow: 'gzgd' }],
    ]],
    ['告警情况', [
      ['未处理', debugRecord.unfinished, RED, { tab: 'debug_record', finished: false, dateLimit }],
      ['已处理', debugRecord.finished, YELLOW, { tab: 'debug_record', finished: true, dateLimit }],
    ]],
    ['完成情况', [
      ['已完成', repair.finished, GREY, { finished: true, dateLimit }],
      ['未完成', repair.unfinished, YELLOW, { finished: false, dateLimit }],
      ['完成率', completionText(repair.finished, repair.unfinished), BLUE],
    ]],
  ],
});
