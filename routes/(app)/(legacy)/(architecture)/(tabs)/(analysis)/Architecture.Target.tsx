export { Target as default } from '~/services/architecture/analysis/Target';
