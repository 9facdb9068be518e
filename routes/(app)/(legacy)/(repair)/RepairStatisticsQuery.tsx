export { RepairStatisticsQuery as default } from '~/services/task-statistics/RepairStatisticsQuery';
