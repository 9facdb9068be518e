/*
 * Loads the same scenes as the legacy lists, but through `useInfiniteQuery`. The query turns page
 * numbers into offsets for `serve`, joins the pages into one array and feeds the `VirtualList`. It
 * needs a QueryClientProvider above, which is not rendered here.
 */
import { useInfiniteQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { View } from 'react-native';

import { SegmentedControl } from '~/core/kit/SegmentedControl';
import { VirtualList } from '~/core/list/VirtualList';
import { getPagingListProps } from '~/core/paging/getPagingListProps';
import { Text } from '~/core/ui/Text';

import { sceneNames, serve, type Order, type Scene } from './list-legacy';

const PAGE = 20;

function List({ scene }: { scene: Scene }) {
  // Kept in state so that the server's counters survive renders; the key on `List` gives each
  // scene a new one.
  const [request] = useState(() => serve(scene));
  const query = useInfiniteQuery({
    queryKey: ['gallery', scene],
    // Page 2 asks for 20 rows from 40 on.
    queryFn: ({ pageParam }) => request(pageParam * PAGE, PAGE),
    initialPageParam: 0,
    // A short page ends the list. With 200 rows the tenth page is still full, so an eleventh,
    // empty one is fetched before it stops.
    getNextPageParam: (last: Order[], pages) => (last.length < PAGE ? undefined : pages.length),
    select: ({ pages }) => pages.flat(),
  });
  return (
    <VirtualList
      {...getPagingListProps(query)}
      data={query.data}
      keyExtractor={({ id }) => String(id)}
      renderItem={({ item }) => (
        <View className="mx-4 mt-3 gap-1 rounded-lg bg-background p-4">
          <Text className="font-medium">{item.no}</Text>
          <Text className="text-sm text-muted-foreground">{item.text}</Text>
        </View>
      )}
    />
  );
}

export default function NewLists() {
  const [scene, setScene] = useState(0);
  const name = sceneNames[scene]!;
  return (
    <View className="flex-1 bg-muted">
      <SegmentedControl values={sceneNames} selectedIndex={scene} onValueChange={(_, index) => setScene(index)} style={{ margin: 8 }} />
      <List key={name} scene={name} />
    </View>
  );
}
