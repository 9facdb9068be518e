export { Balance as default } from '~/services/energy-consumption/analysis/Balance';
