export { ElecOptimizeReport as default } from '~/services/elec-optimize-report/ElecOptimizeReport';
