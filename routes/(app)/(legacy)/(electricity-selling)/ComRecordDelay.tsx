export { ComRecordDelay as default } from '~/services/electricity-selling/requests/recordRequests';
