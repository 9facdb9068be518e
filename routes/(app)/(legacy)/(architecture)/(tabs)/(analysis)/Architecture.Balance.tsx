export { Balance as default } from '~/services/architecture/analysis/Balance';
