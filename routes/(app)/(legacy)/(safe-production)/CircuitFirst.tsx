export { CircuitFirst as default } from '~/services/safe-production/workTickets';
