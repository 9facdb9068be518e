export { DeviceElecReport as default } from '~/services/device-elec-report/DeviceElecReport';
