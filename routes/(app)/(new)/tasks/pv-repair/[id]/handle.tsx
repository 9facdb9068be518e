export { RepairTaskHandlePage as default } from '~/new-app/features/pv-tasks/repair/screens';
