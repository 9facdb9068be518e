export { PVPatrolDetail as default } from '~/services/patrol/patrolScreens';
