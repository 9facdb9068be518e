export { EquivalentUtilizationHour as default } from '~/new-app/features/pv/RankingScreen';
