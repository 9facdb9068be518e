export { DielectricOilTestReport as default } from '~/services/test-report/reportScreens';
