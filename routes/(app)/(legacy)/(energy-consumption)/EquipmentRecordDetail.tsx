export { EquipmentRecordDetail as default } from '~/services/energy-consumption/Equipment/EquipmentRecordDetail';
