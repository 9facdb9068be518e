export { SystemEfficiency as default } from '~/new-app/features/pv/RankingScreen';
