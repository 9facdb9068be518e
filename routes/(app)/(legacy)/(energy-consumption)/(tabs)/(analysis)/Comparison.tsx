export { Comparison as default } from '~/services/energy-consumption/analysis/Comparison';
