export { SettlementLayoutWrapper as default } from '~/new-app/features/pv-statement/layouts';
