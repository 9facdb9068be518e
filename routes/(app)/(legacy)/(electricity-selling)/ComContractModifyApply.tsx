export { ComContractModifyApply as default } from '~/services/electricity-selling/requests/ComContractModifyApply';
