import { createRecordCard } from '~/services/energy/equipment/createRecordCard';

import { factoryBook } from './endpoints';

export const EquipmentRecordDetail = createRecordCard(factoryBook);
