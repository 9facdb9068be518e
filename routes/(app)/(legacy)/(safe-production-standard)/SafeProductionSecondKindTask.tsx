export { SecondKindTask as default } from '~/services/safe-production-standard/distributionTickets';
