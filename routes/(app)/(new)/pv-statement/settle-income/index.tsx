export { SettleIncomeStationUserPage as default } from '~/new-app/features/pv-statement/income/pages';
