export { DNPatrolTaskList as default } from '~/services/patrol/patrolLists';
