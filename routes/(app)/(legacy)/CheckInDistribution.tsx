export { CheckInDistribution as default } from '~/services/checkin/history/CheckInDistribution';
