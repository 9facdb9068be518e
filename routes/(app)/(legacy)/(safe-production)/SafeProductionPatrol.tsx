export { SafeProductionPatrol as default } from '~/services/patrol/patrolScreens';
