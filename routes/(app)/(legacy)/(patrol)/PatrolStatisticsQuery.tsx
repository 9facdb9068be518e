export { PatrolStatisticsQuery as default } from '~/services/task-statistics/PatrolStatisticsQuery';
