export { CheckInHistory as default } from '~/services/checkin/history/CheckInHistory';
