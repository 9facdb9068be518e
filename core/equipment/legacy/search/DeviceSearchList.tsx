/*
 * Draws the hits for one text as a single flat list: those from the loaded tree first, then those
 * from the server, each group under its heading. Local hits are worked out here from the tree
 * source; remote ones come from the store and show only if it holds them for this very text.
 * Reaching the end asks for more until the search is completed.
 */
import { useMemo } from 'react';
import { Image, Text } from 'react-native';

import { background, darkText, separator } from '~/core/kit/colors';
import { Empty } from '~/core/kit/Empty';
import { ListItem } from '~/core/kit/featureList/ListItem';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { VirtualList } from '~/core/list/VirtualList';
import { useAppDispatch, useAppSelector } from '~/core/store/hooks';
import { useConstant } from '~/core/tools/reactHooks';
import { matchName } from '~/core/tree/dataSource';

import type { DeviceHit } from '../endpoints';
import { createDeviceTreeDataSourceSelector } from '../selectors';
import { requestDeviceSearch } from '../slice';
import linkMark from './img/search_link.png';
import { localHitsIn, namesAbove, type LocalHit } from './localHits';

/**
 * Names at most one hit, localItem or remoteItem; neither is set when the text itself was
 * submitted.
 */
export interface HitChoice {
  localItem?: LocalHit;
  /** It was the link mark of the local hit that was pressed. */
  link?: true;
  remoteItem?: DeviceHit;
}

/**
 * A heading row carries no item, which is how drawRow tells it apart.
 */
interface Row extends HitChoice {
  key: string;
  heading?: string;
}

/**
 * A group without rows gets no heading either, so the list is really empty, and shows its empty
 * text, when both groups have nothing.
 */
const section = (heading: string, rows: Row[] = []): Row[] => (rows.length ? [{ key: heading, heading }, ...rows] : []);

interface DeviceSearchListProps {
  treeViewName: string;
  matchText: string;
  onPress: (choice: HitChoice) => void;
}

export function DeviceSearchList({ treeViewName, matchText, onPress }: DeviceSearchListProps) {
  const dispatch = useAppDispatch();
  // The memoized selector has to outlive a render: a new source each time would rebuild the rows
  // and make the list report its end again.
  const selectSource = useConstant(createDeviceTreeDataSourceSelector);
  const source = useAppSelector(state => selectSource(state, { treeViewName, matchText }));
  // The store keeps the former text's hits until a reply for another text replaces them.
  const remoteHits = useAppSelector(({ device: { search } }) => (search.text === matchText ? search.list : undefined));
  // A different text counts as not completed, so the end of the list can ask for the new one.
  const isCompleted = useAppSelector(({ device: { search } }) => search.text === matchText && search.completed);
  const localRows = useMemo(() => localHitsIn(source).map(localItem => ({ key: localItem.key, localItem })), [source]);
  // Other rows make the list report its end again: a failed page would be asked for without pause.
  const rows = useMemo(() => {
    // Null places are dropped only here; in the store they hold the positions at which pages are
    // spliced in. The prefix keeps a remote id such as 3 apart from the local key '3'.
    const remoteRows = remoteHits?.flatMap(remoteItem => (remoteItem ? { key: `remote-${remoteItem.id}`, remoteItem } : []));
    return [...section('本地记录', localRows), ...section('远程记录', remoteRows)];
  }, [localRows, remoteHits]);

  function drawRow({ heading, localItem, remoteItem }: Row) {
    if (localItem) {
      return (
        <ListItem
          title={localItem.name}
          highlight={localItem.matched}
          subTitle={namesAbove(localItem).join('/')}
          Chevron={<Image aria-label="链接" source={linkMark} style={styles.link} />}
          chevronOnPress={() => onPress({ localItem, link: true })}
          onPress={() => onPress({ localItem })}
          style={styles.row}
        />
      );
    }
    if (!remoteItem) return <Text style={styles.heading}>{heading}</Text>;
    // A local hit brings its range from the tree source, while a remote one is matched here as it
    // is drawn.
    const highlight = matchName(remoteItem, matchText);
    return (
      <ListItem title={remoteItem.name} highlight={highlight} hideChevron onPress={() => onPress({ remoteItem })} style={styles.row} />
    );
  }

  return (
    <VirtualList
      data={rows}
      keyExtractor={({ key }) => key}
      getItemType={({ heading }) => heading}
      renderItem={({ item }) => drawRow(item)}
      keyboardShouldPersistTaps="handled"
      onEndReachedThreshold={0.5}
      onEndReached={() => isCompleted || dispatch(requestDeviceSearch({ text: matchText }))}
      ListEmptyComponent={<Empty text="没有相符的设备" />}
    />
  );
}

const styles = StyleSheet.create({
  heading: { paddingHorizontal: 16, paddingVertical: 6, fontSize: 13, color: darkText, backgroundColor: background },
  row: { borderBottomWidth: StyleSheet.hairlineWidth, borderColor: separator },
  link: { margin: 10 },
});
