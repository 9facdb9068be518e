export { EnergyUsageView as default } from '~/services/architecture/monitor/EnergyUsageView';
