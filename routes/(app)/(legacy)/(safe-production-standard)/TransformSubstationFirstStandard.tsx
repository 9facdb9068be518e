export { TransformSubstationFirst as default } from '~/services/safe-production-standard/stationTickets';
