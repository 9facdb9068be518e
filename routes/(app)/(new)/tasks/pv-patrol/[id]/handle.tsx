export { PVPatrolTaskHandle as default } from '~/new-app/features/pv-tasks/patrol/screens';
