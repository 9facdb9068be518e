export { TestReportList as default } from '~/services/test-report-2/TestReportList';
