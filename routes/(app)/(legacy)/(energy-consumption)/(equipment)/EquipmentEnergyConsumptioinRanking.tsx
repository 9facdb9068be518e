export { EquipmentEnergyConsumptioinRanking as default } from '~/services/energy-consumption/Equipment/EquipmentEnergyConsumptioinRanking';
