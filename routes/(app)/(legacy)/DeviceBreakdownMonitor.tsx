export { DeviceBreakdownMonitor as default } from '~/services/monitor/DeviceBreakdownMonitor';
