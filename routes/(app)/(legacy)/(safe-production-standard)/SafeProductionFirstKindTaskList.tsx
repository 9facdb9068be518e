export { FirstKindTaskList as default } from '~/services/safe-production-standard/distributionLists';
