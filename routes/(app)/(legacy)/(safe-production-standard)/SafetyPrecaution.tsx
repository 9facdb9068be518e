export { SafetyPrecaution as default } from '~/services/safe-production-standard/switchingTickets';
