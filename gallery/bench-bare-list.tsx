import { FlashList } from '@shopify/flash-list';

import { BenchRow, benchRows } from './bench-list';

const renderItem = ({ item }: { item: number }) => <BenchRow id={item} />;

export default function BenchBareList() {
  return <FlashList data={benchRows} renderItem={renderItem} />;
}
