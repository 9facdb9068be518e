export { ComRecordDelayList as default } from '~/services/electricity-selling/requests/requestLists';
