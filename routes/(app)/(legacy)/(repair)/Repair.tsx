export { RepairPage as default } from '~/services/repair/RepairPage';
