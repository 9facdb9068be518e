export { ComRecordPreview as default } from '~/services/electricity-selling/company-record/ComRecordPreview';
