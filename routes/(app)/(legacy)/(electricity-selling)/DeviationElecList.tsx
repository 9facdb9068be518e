export { DeviationElecList as default } from '~/services/electricity-selling/monthly/elecDetailLists';
