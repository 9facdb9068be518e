export { Production as default } from '~/services/energy-consumption/target/targets';
