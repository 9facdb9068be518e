export { WriteCircuitSecond as default } from '~/services/safe-production/workTickets';
