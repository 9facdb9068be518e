export { PVPatrolTaskList as default } from '~/services/patrol/patrolLists';
