export { CheckInLocationAdjust as default } from '~/services/checkin/CheckInLocationAdjust';
