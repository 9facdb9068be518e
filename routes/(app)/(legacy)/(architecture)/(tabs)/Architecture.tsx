export { HomePage as default } from '~/services/architecture/home/HomePage';
