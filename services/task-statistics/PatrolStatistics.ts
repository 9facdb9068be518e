/*
 * Configures the patrol dashboard, whose single block sets finished against unfinished patrols and
 * derives the completion rate from the same two counts.
 */
import { createDashboard } from './dashboard/createDashboard';
import { BLUE, completionText, GREY, YELLOW } from './dashboard/figures';
import { countsRow, topRow } from './endpoints';

/**
 * Both count rows hand the dateLimit on, so the list behind a figure starts with the same period
 * as the figure.
 */
export const PatrolStatistics = createDashboard({
  type: 'patrol',
  calls: {
    factory: topRow('PATROL', 'getPatrolFactoryStatistics', 'factoryName'),
    user: topRow('PATROL', 'getPatrolUserStatistics', 'userName'),
    patrol: countsRow('PATROL', 'getPatrolResultStatistics', ['finished', 'unfinished']),
  },
  query: 'PatrolStatisticsQuery',
  // prettier-ignore
  blocks: ({ patrol: { finished, unfinished } }, dateLimit) => [
    ['完成情况', [
      ['已完成', finished, GREY, { finished: true, dateLimit }],
      ['未完成', unfinished, YELLOW, { finished: false, dateLimit }],
      ['完成率', completionText(finished, unfinished), BLUE],
    ]],
  ],
});
