export { EquipmentExceptions as default } from '~/services/energy-consumption/exceptions/EquipmentExceptions';
