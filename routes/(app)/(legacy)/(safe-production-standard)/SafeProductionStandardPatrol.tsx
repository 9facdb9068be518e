export { SafeProductionStandardPatrol as default } from '~/services/patrol/patrolScreens';
