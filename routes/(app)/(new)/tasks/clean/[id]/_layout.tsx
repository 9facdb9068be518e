export { CleanTaskLayout as default } from '~/new-app/features/pv-tasks/layouts';
