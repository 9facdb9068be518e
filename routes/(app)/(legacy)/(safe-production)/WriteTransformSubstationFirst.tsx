export { WriteTransformSubstationFirst as default } from '~/services/safe-production/workTickets';
