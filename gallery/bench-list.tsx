import { ListItem } from '~/core/kit/ListItem';
import { VirtualList } from '~/core/list/VirtualList';
import { usePagingListSWR } from '~/core/paging/usePagingSWR';

export const benchRows = Array.from({ length: 1000 }, (_, index) => index);

export const BenchRow = ({ id }: { id: number }) => (
  <ListItem title={`第 ${id + 1} 行`} subTitle="1号主变检修" extra="合格" arrow divider />
);

const source = { name: 'bench', load: (start: number) => benchRows.slice(start) };

const renderItem = ({ item }: { item: number }) => <BenchRow id={item} />;

export default function BenchList() {
  const [list] = usePagingListSWR(source, ({ start }) => start, { limit: 1001 });
  return <VirtualList {...list} renderItem={renderItem} />;
}
