export { WorkDemandList as default } from '~/services/safe-production/ticketLists';
