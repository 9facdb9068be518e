export { IncomeRank as default } from '~/new-app/features/pv-statement/income/IncomeRank';
