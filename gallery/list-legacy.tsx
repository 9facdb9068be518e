/*
 * Runs two ways of loading a paged list against a fake server, in scenes that differ in length,
 * row content and failing calls. One control picks the loader, the other the scene. Whichever
 * loader is mounted makes its own server with `serve`, and its hook's result is spread into a
 * `VirtualList`. The scenes and `serve` are exported for use with other lists.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { Provider } from 'react-redux';

import { UserAccessibleError } from '~/core/errors/userAccessible';
import { SegmentedControl } from '~/core/kit/SegmentedControl';
import { SimpleListItem } from '~/core/kit/SimpleListItem';
import { VirtualList } from '~/core/list/VirtualList';
import { usePagingListState } from '~/core/paging/usePagingListState';
import { type PagingWindow, usePagingListSWR } from '~/core/paging/usePagingSWR';
import store from '~/shell/legacyStore';

/**
 * All but `id` may be absent, as in the scene 缺项, whose rows carry the id alone.
 */
export interface Order {
  id: number;
  no?: string;
  state?: string;
  text?: string;
}

const long = '一号配电房低压进线柜断路器本体温度过高需要立即停电处理，处理完毕后请现场负责人逐项核对并签字确认';
/**
 * The number is the id plus 600: id 0 becomes GZP-2024-600.
 */
const order = (id: number): Order => ({ id, no: `GZP-2024-${String(id + 600)}`, state: '合格', text: '1号主变检修' });

/** How many rows there are, what they look like, and which calls fail: those for `failing` rows on, the nth time. */
const scenes = {
  正常: { rows: 200 },
  没有: { rows: 0 },
  首次: { rows: 200, failing: 0, time: 1 },
  下页: { rows: 200, failing: 20, time: 1 },
  刷新: { rows: 7, failing: 0, time: 2 },
  缺项: { rows: 30, row: (id: number): Order => ({ id }) },
  长文: { rows: 30, row: (id: number): Order => ({ id, no: long, state: '待工作负责人确认', text: long }) },
};

export type Scene = keyof typeof scenes;
/**
 * Keeps the order in which `scenes` is written, so an index in the control finds its scene here.
 */
export const sceneNames = Object.keys(scenes) as Scene[];

/** Answers like a server over a slow network, with a new row on top at every refresh. */
export function serve(scene: Scene) {
  // The defaults come first so that a scene overrides them. With `failing` at -1 no real start
  // matches, and an undefined `row` falls back to `order`.
  const { rows, failing, time, row = order } = { failing: -1, time: 0, row: undefined, ...scenes[scene] };
  let calls = 0;
  let first = 1;
  return async (start: number, limit: number) => {
    await new Promise(resolve => setTimeout(resolve, 600));
    // `calls` grows only for requests at the failing start. In 刷新 the first load passes as call 1,
    // and the refresh throws as call 2. Throwing before `first` moves means a failed refresh adds
    // no row.
    if (start === failing && ++calls === time) throw new UserAccessibleError('服务器开小差了');
    // The first load starts at id 0, the next refresh at -1, then -2. Later pages count from the
    // same `first`, so they join on without gaps.
    if (start === 0) first--;
    // Clamped at both ends: 7 rows with a limit of 20 give 7, and a start past the end gives an
    // empty page instead of a negative length.
    return Array.from({ length: Math.max(0, Math.min(limit, rows - start)) }, (_, index) => row(first + start + index));
  };
}

const renderOrder = ({ item, index }: { item: Order; index: number }) => (
  <SimpleListItem indexSpacing={index} title={item.no} tag={item.state} content={item.text} onPress={() => {}} />
);
const keyOf = ({ id }: Order) => String(id);

function Held({ scene }: { scene: Scene }) {
  // Made once per mount; a new server on each render would lose the counts of calls and refreshes.
  const [request] = useState(() => serve(scene));
  const [list] = usePagingListState({ request });
  return <VirtualList {...list} renderItem={renderOrder} keyExtractor={keyOf} />;
}

function Cached({ scene }: { scene: Scene }) {
  const [request] = useState(() => serve(scene));
  // The scene serves as the name here, and the pages are passed through unchanged.
  const [list] = usePagingListSWR({ name: scene, load: ({ start, limit }: PagingWindow) => request(start, limit) }, page => page);
  return <VirtualList {...list} renderItem={renderOrder} keyExtractor={keyOf} />;
}

const loaders = { 页面持有: Held, 缓存: Cached };

export default function LegacyLists() {
  const [scene, setScene] = useState(0);
  const [loader, setLoader] = useState(0);
  const List = Object.values(loaders)[loader]!;
  // Name and loader together form the key of the list below. Without it, a change of scene would
  // keep the mounted component and with it the server of the old scene.
  const name = sceneNames[scene]!;
  return (
    <Provider store={store}>
      <View style={{ padding: 8, gap: 8 }}>
        <SegmentedControl values={Object.keys(loaders)} selectedIndex={loader} onValueChange={(_, index) => setLoader(index)} />
        <SegmentedControl values={sceneNames} selectedIndex={scene} onValueChange={(_, index) => setScene(index)} />
      </View>
      <List key={name + loader} scene={name} />
    </Provider>
  );
}
