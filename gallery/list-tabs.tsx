/*
 * Shows three tab views: many scrollable tabs, a controlled pair with its own tab bar, and a pair
 * that opens on the second tab and cannot be swiped. All tabs render the same `Page`, which prints
 * in what order it was built, so one can see when a tab is mounted.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';

import { CommonTabBar } from '~/core/kit/CommonTabBar';
import { CommonTabView } from '~/core/kit/CommonTabView';
import { CustomRefreshControl } from '~/core/kit/CustomRefreshControl';
import { ListItem } from '~/core/kit/ListItem';
import { Messager } from '~/core/kit/Messager';
import { VirtualList } from '~/core/list/VirtualList';

/**
 * Lives outside the components, so the numbering goes on across all three views and after a
 * remount.
 */
let built = 0;

function Page({ route }: { route: { title?: string } }) {
  // The initializer runs at mount and not on later renders, so a page keeps its number.
  const [order] = useState(() => ++built);
  const [loading, setLoading] = useState(false);
  const refresh = () => {
    setLoading(true);
    setTimeout(() => setLoading(false), 800);
  };
  return (
    <VirtualList
      data={Array.from({ length: 50 }, (_, index) => index)}
      refreshControl={<CustomRefreshControl loading={loading} onRefresh={refresh} />}
      ListHeaderComponent={<Text style={{ padding: 8 }}>第 {order} 个打开</Text>}
      renderItem={({ item }) => <ListItem title={`${route.title} ${item + 1}`} divider />}
    />
  );
}

/**
 * The title doubles as the key, so titles within one view must differ.
 */
const tabsOf = (...titles: string[]) => titles.map(title => ({ key: title, title, component: Page }));
const few = tabsOf('基本信息', '审核信息');
const many = tabsOf('概况', '逆变器', '组串', '汇流箱', '环境监测仪', '电表', '视频');

export default function TabViews() {
  // Stays at 0: a move to the second tab warns instead of setting the index.
  const [index, setIndex] = useState(0);
  return (
    <View style={{ flex: 1, gap: 12 }}>
      <CommonTabView routes={many} scrollEnabled />
      <CommonTabView
        routes={few}
        index={index}
        onIndexChange={next => (next ? Messager.warn('当前无审核信息') : setIndex(next))}
        renderTabBar={props => <CommonTabBar {...props} indicatorType="arrow" />}
      />
      <CommonTabView routes={few} defaultIndex={1} swipeEnabled={false} indicatorPosition="none" divider={false} />
    </View>
  );
}
