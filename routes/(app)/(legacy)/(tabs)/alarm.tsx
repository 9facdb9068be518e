export { AlarmPage as default } from '~/services/alarm/current/AlarmPage';
