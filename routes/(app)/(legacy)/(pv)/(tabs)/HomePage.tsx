export { HomePage as default } from '~/services/pv/home/HomePage';
