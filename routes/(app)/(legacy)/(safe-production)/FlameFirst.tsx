export { FlameFirst as default } from '~/services/safe-production/workTickets';
