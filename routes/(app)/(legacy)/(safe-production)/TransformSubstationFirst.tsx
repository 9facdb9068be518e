export { TransformSubstationFirst as default } from '~/services/safe-production/workTickets';
