export { WorkDemandList as default } from '~/services/safe-production-standard/WorkDemandList';
