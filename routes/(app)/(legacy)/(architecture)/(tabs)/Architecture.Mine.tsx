export { Mine as default } from '~/services/architecture/Mine';
