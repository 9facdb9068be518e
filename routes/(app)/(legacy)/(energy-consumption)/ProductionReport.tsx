export { ProductionReport as default } from '~/services/energy-consumption/production/ProductionReport';
