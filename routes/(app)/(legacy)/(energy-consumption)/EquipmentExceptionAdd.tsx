export { EquipmentExceptionAdd as default } from '~/services/energy-consumption/exceptions/EquipmentExceptionAdd';
