export { TransformerTestReport as default } from '~/services/test-report/reportScreens';
