export { ComRecordTransferList as default } from '~/services/electricity-selling/requests/requestLists';
