export { PVRepairTasksPage as default } from '~/new-app/features/pv-tasks/repair/PVRepairTasksPage';
