export { ElectricityDailyList as default } from '~/services/energy-state/daily/dailyLists';
