export { GasMonitor as default } from '~/services/energy-consumption/monitor/ElecMonitor';
