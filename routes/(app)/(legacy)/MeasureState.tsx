export { MeasureStateList as default } from '~/services/monitor/MeasureStateList';
