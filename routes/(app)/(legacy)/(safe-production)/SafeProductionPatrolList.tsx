export { SafeProductionPatrolList as default } from '~/services/patrol/patrolLists';
