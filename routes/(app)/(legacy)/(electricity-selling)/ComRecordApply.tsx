export { ComRecordApply as default } from '~/services/electricity-selling/company-record/ComRecordApply';
