export { DownloadDemandList as default } from '~/services/safe-production/ticketLists';
