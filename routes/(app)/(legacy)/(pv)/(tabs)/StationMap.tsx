export { StationMap as default } from '~/services/pv/stations/StationMap';
