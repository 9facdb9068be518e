export { PVFlawTaskHandle as default } from '~/new-app/features/pv-tasks/flaw/screens';
