export { PdomMonitorPage as default } from '~/new-app/features/device-monitor/PdomMonitorPage';
