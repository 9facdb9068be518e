export { EquipmentStartAndStopExceptionDetail as default } from '~/services/energy-consumption/Equipment/EquipmentStartAndStopExceptionDetail';
