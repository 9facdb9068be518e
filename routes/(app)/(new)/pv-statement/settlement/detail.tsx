export { SettlementDetailPage as default } from '~/new-app/features/pv-statement/settlement/SettlementDetailPage';
