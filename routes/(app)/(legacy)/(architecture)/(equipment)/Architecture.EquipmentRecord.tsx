export { EquipmentRecord as default } from '~/services/architecture/equipment/EquipmentRecord';
