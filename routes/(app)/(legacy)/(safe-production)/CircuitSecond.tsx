export { CircuitSecond as default } from '~/services/safe-production/workTickets';
