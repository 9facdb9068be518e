export { RepairTask as default } from '~/services/repair/RepairTask';
