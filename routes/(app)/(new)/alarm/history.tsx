export { HistoricalAlarms as default } from '~/new-app/features/alarm/HistoricalAlarms';
