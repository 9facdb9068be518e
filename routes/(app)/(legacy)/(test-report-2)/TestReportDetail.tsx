export { TestReportDetail as default } from '~/services/test-report-2/TestReportDetail';
