export { NewRepairTaskPage as default } from '~/new-app/features/pv-tasks/repair/NewRepairTaskPage';
