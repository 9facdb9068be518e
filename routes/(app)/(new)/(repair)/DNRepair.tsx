export { RepairTaskList as default } from '~/services/repair/dn/RepairTaskList';
