import { withAuthCheck } from '~/core/people/withAuthCheck';
import { EquipmentList } from '~/services/energy/equipment/EquipmentList';

import { useFactory } from '../pickers/useFactory';
import { factoryBook } from './endpoints';

const Book = () => <EquipmentList unitChoice={useFactory()} book={factoryBook} card="EquipmentRecordDetail" />;

export const EquipmentRecord = withAuthCheck(Book, 'EquipmentRecord');
