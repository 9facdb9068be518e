export { DutySchedule as default } from '~/services/safe-production/roster/DutySchedule';
