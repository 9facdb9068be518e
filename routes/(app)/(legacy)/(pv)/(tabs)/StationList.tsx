export { StationList as default } from '~/services/pv/stations/StationList';
