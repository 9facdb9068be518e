export { WorkLogList as default } from '~/services/safe-production-standard/work-log/WorkLogList';
