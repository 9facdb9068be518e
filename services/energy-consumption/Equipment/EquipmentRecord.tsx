import { EquipmentList } from '~/core/energy/equipment/EquipmentList';
import { withAuthCheck } from '~/core/people/withAuthCheck';

import { useFactory } from '../pickers/useFactory';
import { factoryBook } from './endpoints';

const Book = () => <EquipmentList unitChoice={useFactory()} book={factoryBook} card="EquipmentRecordDetail" />;

export const EquipmentRecord = withAuthCheck(Book, 'EquipmentRecord');
