export { TransformSubstationSecond as default } from '~/services/safe-production-standard/stationTickets';
