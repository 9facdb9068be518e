export { ElectricBillDailyList as default } from '~/services/energy-state/daily/dailyLists';
