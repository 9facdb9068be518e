export { WaterMonitor as default } from '~/services/energy-consumption/monitor/ElecMonitor';
