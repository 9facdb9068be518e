export { PickMonth as default } from '~/core/pick/PickMonth';
