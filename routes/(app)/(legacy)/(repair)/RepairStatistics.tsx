export { RepairStatistics as default } from '~/services/task-statistics/RepairStatistics';
