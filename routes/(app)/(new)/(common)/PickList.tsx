export { PickList as default } from '~/core/pick/PickList';
