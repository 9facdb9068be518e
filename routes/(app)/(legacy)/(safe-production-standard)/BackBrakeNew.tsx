export { BackBrakeNew as default } from '~/services/safe-production-standard/switchingTickets';
