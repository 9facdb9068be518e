/*
 * Configures the flaw dashboard: which statistics are requested and how their counts become rows
 * of label, figure and colour. The counts by step carry a fourth entry, the status that the query
 * screen takes as its starting filter; the two rates have none.
 */
import { FlawStatus } from '~/services/flaw/flawBean';

import { createDashboard } from './dashboard/createDashboard';
import { BLUE, completionText, GREY, RED, YELLOW } from './dashboard/figures';
import { countsRow, topRow } from './endpoints';

/**
 * These values name the counts in the request, while the blocks read them as status.QXTB and so
 * on, so value and name must agree.
 */
const { QXTB, QXXQ, QXYS, END } = FlawStatus;

export const FlawStatistics = createDashboard({
  type: 'flaw',
  calls: {
    factory: topRow('FLAW', 'getFlawFactoryStatistics', 'factoryName'),
    user: topRow('FLAW', 'getFlawUserStatistics', 'userName'),
    status: countsRow('FLAW', 'getFlawStatusStatistics', [QXTB, QXXQ, QXYS, END]),
    finishStatus: countsRow('FLAW', 'getFlawFinishStatistics', ['finished', 'unfinished']),
    inTimeStatus: countsRow('FLAW', 'getFlawInTimeStatistics', ['inTime', 'notInTime']),
  },
  query: 'FlawStatisticsQuery',
  // prettier-ignore
  blocks: ({ status, finishStatus, inTimeStatus }) => [
    ['工单情况', [
      ['缺陷填报', status.QXTB, RED, { status: QXTB }],
      ['缺陷消缺', status.QXXQ, YELLOW, { status: QXXQ }],
      ['缺陷验收', status.QXYS, BLUE, { status: QXYS }],
      ['缺陷归档', status.END, GREY, { status: END }],
    ]],
    ['完成情况', [
      ['完成率', completionText(finishStatus.finished, finishStatus.unfinished), BLUE],
      ['及时率', completionText(inTimeStatus.inTime, inTimeStatus.notInTime), YELLOW],
    ]],
  ],
});
