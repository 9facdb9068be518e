export { PatrolTask as default } from '~/services/patrol/patrolScreens';
