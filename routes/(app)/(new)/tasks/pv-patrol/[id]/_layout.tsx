export { PVPatrolTaskLayout as default } from '~/new-app/features/pv-tasks/layouts';
