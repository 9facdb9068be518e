export { WriteTransformSubstationSecond as default } from '~/services/safe-production/workTickets';
