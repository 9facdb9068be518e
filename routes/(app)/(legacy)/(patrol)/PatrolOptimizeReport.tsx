export { PatrolOptimizeReport as default } from '~/services/patrol-optimize-report/PatrolOptimizeReport';
