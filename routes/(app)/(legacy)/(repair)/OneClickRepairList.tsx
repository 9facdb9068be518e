export { OneClickRepairList as default } from '~/services/one-click-repair/OneClickRepairList';
