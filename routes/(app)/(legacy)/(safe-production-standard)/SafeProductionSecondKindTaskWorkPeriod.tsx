export { SecondKindWorkPeriod as default } from '~/services/safe-production-standard/distributionTickets';
