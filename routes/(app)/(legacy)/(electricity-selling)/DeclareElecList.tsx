export { DeclareElecList as default } from '~/services/electricity-selling/monthly/elecDetailLists';
