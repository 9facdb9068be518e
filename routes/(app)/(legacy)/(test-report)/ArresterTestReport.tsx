export { ArresterTestReport as default } from '~/services/test-report/reportScreens';
