export { Cost as default } from '~/services/architecture/analysis/Cost';
