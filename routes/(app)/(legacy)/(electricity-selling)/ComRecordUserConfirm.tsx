export { ComRecordUserConfirm as default } from '~/services/electricity-selling/requests/ComRecordUserConfirm';
