import { EquipmentList } from '~/core/energy/equipment/EquipmentList';
import { withAuthCheck } from '~/core/people/withAuthCheck';

import { useFactory } from '../pickers/useFactory';
import { buildingBook } from './endpoints';

const Book = () => <EquipmentList unitChoice={useFactory()} book={buildingBook} card="ArchitectureEquipmentRecordDetail" />;

export const EquipmentRecord = withAuthCheck(Book, 'architectureRecord');
