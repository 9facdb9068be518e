export { AlarmDetailScreen as default } from '~/new-app/features/alarm/AlarmDetailScreen';
