export { StationHome as default } from '~/services/pv/station/StationHome';
