export { Monitor as default } from '~/services/monitor/live/Monitor';
