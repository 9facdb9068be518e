export { SignedCompanyList as default } from '~/services/electricity-selling/monthly/elecDetailLists';
