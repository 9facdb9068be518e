export { StationGeneratePowerDetail as default } from '~/services/pv/stations/StationGeneratePowerDetail';
