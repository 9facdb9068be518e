export { StationProfit as default } from '~/services/pv/station/StationProfit';
