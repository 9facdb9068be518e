export { ComRecordTransfer as default } from '~/services/electricity-selling/requests/recordRequests';
