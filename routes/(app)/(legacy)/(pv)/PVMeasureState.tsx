export { PVMeasureState as default } from '~/services/pv/monitor/PVMeasureState';
