export { SendWorker as default } from '~/services/safe-production/workTickets';
