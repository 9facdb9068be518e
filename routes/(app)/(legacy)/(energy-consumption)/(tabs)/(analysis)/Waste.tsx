export { Waste as default } from '~/services/energy-consumption/analysis/Waste';
