export { ContractElecList as default } from '~/services/electricity-selling/monthly/elecDetailLists';
