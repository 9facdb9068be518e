export { PatrolStatistics as default } from '~/services/task-statistics/PatrolStatistics';
