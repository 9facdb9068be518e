export { BackBrake as default } from '~/services/safe-production-standard/switchingTickets';
