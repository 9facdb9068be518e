export { ElectricCharge as default } from '~/services/energy-consumption/analysis/ElectricCharge';
