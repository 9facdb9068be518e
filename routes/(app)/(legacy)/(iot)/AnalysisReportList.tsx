export { AnalysisReportList as default } from '~/services/analysis-report/AnalysisReportList';
