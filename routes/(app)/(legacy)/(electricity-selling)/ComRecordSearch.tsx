export { ComRecordSearch as default } from '~/services/electricity-selling/company-record/ComRecordSearch';
