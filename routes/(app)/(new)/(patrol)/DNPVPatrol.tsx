export { DNPVPatrolPage as default } from '~/services/patrol/patrolLists';
