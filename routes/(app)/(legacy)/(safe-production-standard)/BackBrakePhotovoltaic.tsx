export { BackBrakePhotovoltaic as default } from '~/services/safe-production-standard/switchingTickets';
