export { Total as default } from '~/services/energy-consumption/analysis/Total';
