export { PickElement as default } from '~/services/energy-consumption/target/PickElement';
