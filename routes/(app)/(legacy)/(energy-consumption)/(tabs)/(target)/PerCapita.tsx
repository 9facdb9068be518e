export { PerCapita as default } from '~/services/energy-consumption/target/targets';
