export { IncomeStatementPage as default } from '~/new-app/features/pv-statement/restoration/IncomeStatementPage';
