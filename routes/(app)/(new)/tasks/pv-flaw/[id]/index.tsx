export { PVFlawTaskPage as default } from '~/new-app/features/pv-tasks/flaw/screens';
