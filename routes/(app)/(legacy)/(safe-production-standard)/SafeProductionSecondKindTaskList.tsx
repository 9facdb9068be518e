export { SecondKindTaskList as default } from '~/services/safe-production-standard/distributionLists';
