import { createRecordCard } from '~/core/energy/equipment/createRecordCard';

import { factoryBook } from './endpoints';

export const EquipmentRecordDetail = createRecordCard(factoryBook);
