export { NewPVFlawTask as default } from '~/new-app/features/pv-tasks/flaw/NewPVFlawTask';
