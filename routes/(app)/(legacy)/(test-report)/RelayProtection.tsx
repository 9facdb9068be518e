export { RelayProtection as default } from '~/services/test-report/reportScreens';
