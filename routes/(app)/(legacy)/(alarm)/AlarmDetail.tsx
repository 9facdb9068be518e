export { AlarmDetail as default } from '~/services/alarm/AlarmDetail';
