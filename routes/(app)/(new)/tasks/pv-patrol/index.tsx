export { PVPatrolPage as default } from '~/new-app/features/pv-tasks/patrol/PVPatrolPage';
