export { RunningMonitor as default } from '~/services/architecture/monitor/RunningMonitor';
