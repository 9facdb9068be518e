export { CheckInCamera as default } from '~/services/checkin/camera/CheckInCamera';
