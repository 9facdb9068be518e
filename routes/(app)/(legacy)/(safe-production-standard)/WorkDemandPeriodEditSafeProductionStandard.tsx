export { WorkDemandPeriodEdit as default } from '~/services/safe-production-standard/stationTickets';
