export { PickDevice as default } from '~/core/equipment/PickDevice';
