export { ElecMonitor as default } from '~/services/energy-consumption/monitor/ElecMonitor';
