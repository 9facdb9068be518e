export { TestReportVerify as default } from '~/services/test-report-2/TestReportVerify';
