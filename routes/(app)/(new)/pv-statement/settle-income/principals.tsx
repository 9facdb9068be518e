export { SettleIncomeStationPage as default } from '~/new-app/features/pv-statement/income/SettleIncomeStationPage';
