export { RepairTaskPage as default } from '~/services/repair/dn/RepairTaskPage';
