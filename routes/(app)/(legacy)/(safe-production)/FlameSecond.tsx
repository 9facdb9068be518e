export { FlameSecond as default } from '~/services/safe-production/workTickets';
