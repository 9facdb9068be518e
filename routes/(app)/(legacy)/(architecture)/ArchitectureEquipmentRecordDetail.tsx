export { ArchitectureEquipmentRecordDetail as default } from '~/services/architecture/equipment/ArchitectureEquipmentRecordDetail';
