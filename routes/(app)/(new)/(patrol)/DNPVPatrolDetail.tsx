export { DNPVPatrolDetail as default } from '~/services/patrol/patrolScreens';
