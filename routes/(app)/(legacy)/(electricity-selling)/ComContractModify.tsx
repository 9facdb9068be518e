export { ComContractModify as default } from '~/services/electricity-selling/requests/ComContractModify';
