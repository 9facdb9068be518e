export { ComRecordNoticeList as default } from '~/services/electricity-selling/company-record/ComRecordNoticeList';
