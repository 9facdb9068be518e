import { useNavigation } from '~/core/navigation/navigation';
import { RecordList, type Paged, type RecordListProps } from '~/core/workflow/RecordList';

/** Makes the list of a query whose cards open their records on the screen `route`, to be read only. */
export function readOnlyRecords<Item extends { uuid?: string | null }>(
  route: string,
  cards: Pick<RecordListProps<Item>, 'Card' | 'placeOf'>,
) {
  return function ReadOnlyRecords({ list }: { list: Paged<Item> }) {
    const { navigate } = useNavigation();
    return <RecordList {...cards} list={list} onOpen={({ uuid }) => navigate(route, { uuid, enabled: false })} />;
  };
}
