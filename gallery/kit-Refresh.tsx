/*
 * Shows pull-to-refresh on a FlashList and on a plain ScrollView at the same time. Both take their
 * control from `useRefresh`, called once for each, so the spinners and counters run apart. The
 * line on top prints both counters and the last pressed row.
 */
import { FlashList } from '@shopify/flash-list';
import { useState } from 'react';
import { ScrollView, Text, View } from 'react-native';

import { RefreshControl } from '~/core/device/RefreshControl';
import { ListItem } from '~/core/kit/ListItem';

function useRefresh() {
  const [refreshing, setRefreshing] = useState(false);
  const [count, setCount] = useState(0);
  const onRefresh = () => {
    setRefreshing(true);
    // The array just runs two setters in one expression. The updater form adds to the latest
    // count, so overlapping timers would both be counted.
    setTimeout(() => [setRefreshing(false), setCount(n => n + 1)], 1500);
  };
  return { count, control: <RefreshControl refreshing={refreshing} onRefresh={onRefresh} colors={['#027BDE']} /> };
}

const rows = Array.from({ length: 200 }, (_, index) => `第 ${index + 1} 行`);

export default function Refresh() {
  const list = useRefresh();
  const view = useRefresh();
  const [pressed, setPressed] = useState('');
  return (
    <View style={{ flex: 1 }}>
      <Text>
        list {list.count}, view {view.count}, pressed {pressed}
      </Text>
      <View style={{ flex: 1 }}>
        <FlashList
          data={rows}
          refreshControl={list.control}
          renderItem={({ item }) => <ListItem title={item} divider onPress={() => setPressed(item)} />}
        />
      </View>
      <ScrollView refreshControl={view.control} style={{ flex: 1, backgroundColor: '#E9E9EF' }}>
        <Text style={{ padding: 16 }}>下拉刷新</Text>
      </ScrollView>
    </View>
  );
}
