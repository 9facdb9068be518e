export { SettleIncomeProfilePage as default } from '~/new-app/features/pv-statement/income/pages';
