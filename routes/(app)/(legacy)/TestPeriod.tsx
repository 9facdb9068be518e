export { TestPeriod as default } from '~/services/test-period/TestPeriod';
