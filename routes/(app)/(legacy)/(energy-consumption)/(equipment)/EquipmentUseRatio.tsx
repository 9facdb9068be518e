export { EquipmentUseRatio as default } from '~/services/energy-consumption/Equipment/EquipmentUseRatio';
