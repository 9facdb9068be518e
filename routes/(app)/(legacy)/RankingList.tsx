export { RankingList as default } from '~/services/task-statistics/RankingList';
