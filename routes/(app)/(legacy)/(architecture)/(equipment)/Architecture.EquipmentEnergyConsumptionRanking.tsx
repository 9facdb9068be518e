export { EquipmentEnergyConsumptionRanking as default } from '~/services/architecture/equipment/EquipmentEnergyConsumptionRanking';
