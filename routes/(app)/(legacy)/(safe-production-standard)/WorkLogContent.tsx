export { WorkLogContent as default } from '~/services/safe-production-standard/work-log/WorkLogContent';
