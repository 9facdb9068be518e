import { createRecordCard } from '~/services/energy/equipment/createRecordCard';

import { buildingBook } from './endpoints';

export const ArchitectureEquipmentRecordDetail = createRecordCard(buildingBook);
