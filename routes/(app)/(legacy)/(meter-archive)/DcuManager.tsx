export { DcuManager as default } from '~/services/meter-archive/DcuManager';
