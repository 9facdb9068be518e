import { useNavigation } from '~/core/navigation/navigation';
import { RecordList, type Paged, type RecordListProps } from '~/core/workflow/RecordList';

import type { Filter } from './filter';

interface Records<Item> extends Pick<RecordListProps<Item>, 'Card' | 'placeOf'> {
  /** One of the paging hooks. */
  usePages: (filter: Filter) => readonly [Paged<Item>, unknown];
  /** The screen of one record. */
  detail: string;
}

/** Makes the results of a query whose cards open their records to be read only. */
export function readOnlyRecords<Item extends { uuid?: string | null }>({ usePages, detail, ...cards }: Records<Item>) {
  return function ReadOnlyRecords({ filter }: { filter: Filter }) {
    const { navigate } = useNavigation();
    const [list] = usePages(filter);
    return <RecordList {...cards} list={list} onOpen={({ uuid }) => navigate(detail, { uuid, enabled: false })} />;
  };
}
