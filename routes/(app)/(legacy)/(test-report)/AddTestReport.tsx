export { AddTestReport as default } from '~/services/test-report/AddTestReport';
