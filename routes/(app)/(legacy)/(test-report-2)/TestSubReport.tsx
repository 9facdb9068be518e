export { TestSubReport as default } from '~/services/test-report-2/sub-report/TestSubReport';
