export { ComQuoteList as default } from '~/services/electricity-selling/requests/requestLists';
