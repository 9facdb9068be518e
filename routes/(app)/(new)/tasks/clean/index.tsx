export { CleanTasksPage as default } from '~/new-app/features/pv-tasks/clean/CleanTasksPage';
