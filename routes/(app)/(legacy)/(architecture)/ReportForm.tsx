export { ReportForm as default } from '~/services/architecture/reports/ReportForm';
