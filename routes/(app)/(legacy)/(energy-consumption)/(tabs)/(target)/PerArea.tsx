export { PerArea as default } from '~/services/energy-consumption/target/targets';
