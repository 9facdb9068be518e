export { Mine as default } from '~/services/energy-consumption/Mine';
