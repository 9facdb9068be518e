export { OperationDemandList as default } from '~/services/safe-production-standard/OperationDemandList';
