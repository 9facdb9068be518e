export { Comparison as default } from '~/services/architecture/analysis/Comparison';
