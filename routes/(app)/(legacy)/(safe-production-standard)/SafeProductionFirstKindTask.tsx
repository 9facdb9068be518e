export { FirstKindTask as default } from '~/services/safe-production-standard/distributionTickets';
