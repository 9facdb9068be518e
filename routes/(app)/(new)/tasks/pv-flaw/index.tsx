export { PVFlawTasksPage as default } from '~/new-app/features/pv-tasks/flaw/PVFlawTasksPage';
