export { FirstKindWorkPeriod as default } from '~/services/safe-production-standard/distributionTickets';
