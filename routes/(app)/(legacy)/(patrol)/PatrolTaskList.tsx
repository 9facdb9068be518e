export { PatrolTaskList as default } from '~/services/patrol/list/PatrolTaskList';
