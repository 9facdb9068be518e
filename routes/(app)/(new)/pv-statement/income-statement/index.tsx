export { PVIncomeStatementPage as default } from '~/new-app/features/pv-statement/restoration/PVIncomeStatementPage';
