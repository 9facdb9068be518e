export { ComRecordDetail as default } from '~/services/electricity-selling/company-record/ComRecordDetail';
