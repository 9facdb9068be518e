export { NewPatrolTask as default } from '~/services/patrol/task/NewPatrolTask';
