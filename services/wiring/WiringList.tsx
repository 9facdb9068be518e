/*
 * Shows an organisation's diagrams in two columns, read from the store entry that
 * `loadWiringDiagramListOf` fills. An effect starts the first load, and later ones go the same
 * way, so every result arrives through the selector. A press on a tile is handed to the parent
 * with the whole diagram.
 */
import { useEffect } from 'react';
import { Image, Text, View } from 'react-native';

import { darkText } from '~/core/kit/colors';
import { CustomRefreshControl } from '~/core/kit/CustomRefreshControl';
import { Empty } from '~/core/kit/Empty';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { TouchableView } from '~/core/kit/TouchableView';
import { VirtualList } from '~/core/list/VirtualList';
import { useReadAnew } from '~/core/state/useReadAnew';
import { useAppDispatch, useAppSelector } from '~/core/store/hooks';

import type { WiringGraph } from './endpoints';
import picture from './img/wiring_item.png';
import { loadWiringDiagramListOf } from './loadWiringDiagramListOf';

const GAP = 5;

const WiringItem = ({ name, isLeft, onPress }: { name?: string | null; isLeft: boolean; onPress: () => void }) => (
  <View style={[styles.place, isLeft ? styles.left : styles.right]}>
    <TouchableView role="button" onPress={onPress} style={styles.tile}>
      <Image source={picture} />
      <Text numberOfLines={2} style={styles.name}>
        {name}
      </Text>
    </TouchableView>
  </View>
);

/** An organisation's diagrams. They are asked for once, and again by a pull or after a pause. */
export function WiringList({ orgNo, onPress }: { orgNo?: string; onPress: (graph: WiringGraph) => void }) {
  const dispatch = useAppDispatch();
  const { pending = false, graphs, error } = useAppSelector(state => (orgNo ? state.wiring[orgNo] : undefined)) ?? {};
  // An error counts as an answer here. Otherwise a failed load would start again as soon as its
  // pending mark was gone, and so on without end.
  const mayLoad = !graphs && !error && !pending;
  useEffect(() => {
    if (mayLoad && orgNo) void dispatch(loadWiringDiagramListOf(orgNo));
  }, [mayLoad, orgNo, dispatch]);
  // Quiet, so a failure leaves the list on the screen as it is.
  useReadAnew(graphs, () => orgNo && dispatch(loadWiringDiagramListOf(orgNo, { quiet: true })));

  // Before the effect has run, nothing is marked as pending yet; the second half keeps the first
  // render from saying that there are no diagrams.
  const isLoading = pending || (mayLoad && !!orgNo);
  // The error text also takes the place of a list loaded earlier, because an error withholds the
  // rows.
  const empty = isLoading ? { title: 'Loading...' } : error ? { title: '加载失败', text: '下拉重新加载' } : { title: '没有可用接线图' };
  return (
    <VirtualList
      data={error ? undefined : graphs}
      numColumns={2}
      keyExtractor={({ id }) => String(id)}
      renderItem={({ item, index }) => <WiringItem name={item.name} isLeft={index % 2 === 0} onPress={() => onPress(item)} />}
      refreshControl={<CustomRefreshControl loading={pending} onRefresh={() => orgNo && void dispatch(loadWiringDiagramListOf(orgNo))} />}
      ListEmptyComponent={<Empty {...empty} />}
    />
  );
}

/**
 * The outer edges get 5 and the inner ones 2.5 each, so the space between the columns is 5 too.
 */
const styles = StyleSheet.create({
  place: { flex: 1, paddingTop: GAP },
  left: { paddingStart: GAP, paddingEnd: GAP / 2 },
  right: { paddingStart: GAP / 2, paddingEnd: GAP },
  tile: { flex: 1, alignItems: 'center', gap: 10, padding: 12, borderRadius: 4, backgroundColor: 'white' },
  name: { fontSize: 14, lineHeight: 20, color: darkText, textAlign: 'center' },
});
