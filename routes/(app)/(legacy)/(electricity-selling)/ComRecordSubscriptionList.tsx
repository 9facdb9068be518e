export { ComRecordList as default } from '~/services/electricity-selling/company-record/ComRecordList';
