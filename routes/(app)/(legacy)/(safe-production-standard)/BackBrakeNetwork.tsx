export { BackBrakeNetwork as default } from '~/services/safe-production-standard/switchingTickets';
