export { Building as default } from '~/services/architecture/analysis/Building';
