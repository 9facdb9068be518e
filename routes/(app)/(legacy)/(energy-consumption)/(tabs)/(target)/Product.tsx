export { Product as default } from '~/services/energy-consumption/target/targets';
