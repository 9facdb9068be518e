export { ComContractManagement as default } from '~/services/electricity-selling/company-contract/ComContractManagement';
