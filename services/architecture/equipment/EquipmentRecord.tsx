import { withAuthCheck } from '~/core/people/withAuthCheck';
import { EquipmentList } from '~/services/energy/equipment/EquipmentList';

import { useFactory } from '../pickers/useFactory';
import { buildingBook } from './endpoints';

const Book = () => <EquipmentList unitChoice={useFactory()} book={buildingBook} card="ArchitectureEquipmentRecordDetail" />;

export const EquipmentRecord = withAuthCheck(Book, 'architectureRecord');
