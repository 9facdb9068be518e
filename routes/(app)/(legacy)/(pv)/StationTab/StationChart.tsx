export { StationChart as default } from '~/services/pv/station/StationChart';
