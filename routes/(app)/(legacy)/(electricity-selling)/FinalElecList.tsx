export { FinalElecList as default } from '~/services/electricity-selling/monthly/elecDetailLists';
