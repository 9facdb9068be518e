export { HDDeviceMonitor as default } from '~/services/monitor/run-data/HDDeviceMonitor';
