export { EquipmentStartAndStopException as default } from '~/services/energy-consumption/Equipment/EquipmentStartAndStopException';
