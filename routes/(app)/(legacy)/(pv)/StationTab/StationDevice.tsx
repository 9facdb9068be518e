export { StationDevice as default } from '~/services/pv/devices/StationDevice';
