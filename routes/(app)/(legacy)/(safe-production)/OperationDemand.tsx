export { OperationDemand as default } from '~/services/safe-production/OperationDemand';
