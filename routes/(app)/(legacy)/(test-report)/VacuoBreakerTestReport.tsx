export { VacuoBreakerTestReport as default } from '~/services/test-report/reportScreens';
