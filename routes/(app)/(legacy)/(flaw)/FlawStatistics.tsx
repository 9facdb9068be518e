export { FlawStatistics as default } from '~/services/task-statistics/FlawStatistics';
