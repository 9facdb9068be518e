export { WriteCircuitFirst as default } from '~/services/safe-production/workTickets';
