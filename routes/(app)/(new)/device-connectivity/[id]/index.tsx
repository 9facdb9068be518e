export { DeviceDetailPage as default } from '~/new-app/features/device-connectivity/DeviceDetailPage';
