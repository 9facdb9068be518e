export { NewPVPatrolTask as default } from '~/new-app/features/pv-tasks/patrol/NewPVPatrolTask';
