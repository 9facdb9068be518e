export { ComContractModifyList as default } from '~/services/electricity-selling/requests/requestLists';
