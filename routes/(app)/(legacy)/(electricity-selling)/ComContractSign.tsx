export { ComContractSign as default } from '~/services/electricity-selling/company-contract/ComContractSign';
