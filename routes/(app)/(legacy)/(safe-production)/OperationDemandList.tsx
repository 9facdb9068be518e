export { OperationDemandList as default } from '~/services/safe-production/ticketLists';
