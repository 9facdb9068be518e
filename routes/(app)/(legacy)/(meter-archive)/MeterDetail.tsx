export { MeterDetail as default } from '~/services/meter-archive/forms/MeterDetail';
