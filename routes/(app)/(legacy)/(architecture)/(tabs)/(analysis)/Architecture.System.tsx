export { System as default } from '~/services/architecture/analysis/System';
