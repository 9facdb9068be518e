export { MeterManager as default } from '~/services/meter-archive/MeterManager';
