export { ComRecordUserConfirmList as default } from '~/services/electricity-selling/requests/ComRecordUserConfirmList';
