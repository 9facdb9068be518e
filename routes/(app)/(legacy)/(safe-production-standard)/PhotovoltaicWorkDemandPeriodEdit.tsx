export { PhotovoltaicWorkDemandPeriodEdit as default } from '~/services/safe-production-standard/pvWorkTicket';
