export { HomePage as default } from '~/services/energy-consumption/home/HomePage';
