export { CheckInSubmit as default } from '~/services/checkin/CheckInSubmit';
