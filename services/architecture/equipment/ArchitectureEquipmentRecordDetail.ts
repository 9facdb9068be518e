import { createRecordCard } from '~/core/energy/equipment/createRecordCard';

import { buildingBook } from './endpoints';

export const ArchitectureEquipmentRecordDetail = createRecordCard(buildingBook);
