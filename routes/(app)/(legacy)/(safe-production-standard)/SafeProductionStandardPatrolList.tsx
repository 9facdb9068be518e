export { SafeProductionStandardPatrolList as default } from '~/services/patrol/patrolLists';
