export { DNMonitorList as default } from '~/new-app/features/monitor/DNMonitorList';
