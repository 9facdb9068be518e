export { AlarmHistoryPage as default } from '~/services/alarm/history/AlarmHistoryPage';
