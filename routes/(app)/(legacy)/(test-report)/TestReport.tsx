export { TestReport as default } from '~/services/test-report/TestReport';
