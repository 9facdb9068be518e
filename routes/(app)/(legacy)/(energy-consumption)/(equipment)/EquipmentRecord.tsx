export { EquipmentRecord as default } from '~/services/energy-consumption/Equipment/EquipmentRecord';
