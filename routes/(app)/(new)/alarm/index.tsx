export { RealTimeAlarms as default } from '~/new-app/features/alarm/RealTimeAlarms';
