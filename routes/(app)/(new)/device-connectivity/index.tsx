export { DeviceConnectivityPage as default } from '~/new-app/features/device-connectivity/DeviceConnectivityPage';
