export { SettleIncomeLayoutWrapper as default } from '~/new-app/features/pv-statement/layouts';
