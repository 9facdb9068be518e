export { CheckIn as default } from '~/services/checkin/CheckIn';
