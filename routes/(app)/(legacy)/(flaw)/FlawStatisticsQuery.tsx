export { FlawStatisticsQuery as default } from '~/services/task-statistics/FlawStatisticsQuery';
