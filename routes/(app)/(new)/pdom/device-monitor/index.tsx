export { DeviceMonitorPage as default } from '~/new-app/features/device-monitor/DeviceMonitorPage';
