export { NewCleanTask as default } from '~/new-app/features/pv-tasks/clean/NewCleanTask';
