export { OneClickRepair as default } from '~/services/one-click-repair/OneClickRepair';
