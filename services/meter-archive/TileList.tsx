import { chunk } from 'es-toolkit';
import { useMemo, type ReactElement } from 'react';
import { Text, View } from 'react-native';

import type { RefreshControlProps } from '~/core/device/RefreshControl';
import { accent, darkText, separator } from '~/core/kit/colors';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { TouchableView } from '~/core/kit/TouchableView';
import { VirtualList } from '~/core/list/VirtualList';

export interface TileSection<Entry> {
  title?: string | null;
  /** Each begins on a new line. */
  groups?: readonly (readonly Entry[])[] | null;
}

interface TileListProps<Entry> {
  sections?: readonly TileSection<Entry>[];
  textOf: (entry: Entry) => string | null | undefined;
  isSelected?: (entry: Entry) => boolean;
  onPress: (entry: Entry) => void;
  empty: ReactElement;
  refreshControl?: ReactElement<RefreshControlProps>;
}

/** Tiles, two a line, under the titles of their sections. */
export function TileList<Entry>({ sections, textOf, isSelected, onPress, empty, refreshControl }: TileListProps<Entry>) {
  const lines = useMemo(
    () => sections?.flatMap(({ title, groups }) => [...(title ? [title] : []), ...(groups ?? []).flatMap(group => chunk(group, 2))]),
    [sections],
  );
  const drawTile = (entry: Entry | undefined, at: number) => {
    if (entry === undefined) return <View key={at} style={styles.place} />;
    const selected = isSelected?.(entry);
    return (
      <View key={at} style={styles.place}>
        <TouchableView
          role="button"
          aria-selected={selected}
          style={[styles.tile, selected && styles.selected]}
          onPress={() => onPress(entry)}
        >
          <Text style={[styles.text, selected && styles.onBrand]}>{textOf(entry)}</Text>
        </TouchableView>
      </View>
    );
  };
  return (
    <VirtualList
      data={lines}
      getItemType={line => typeof line}
      renderItem={({ item }) =>
        typeof item === 'string' ? <SectionTitle title={item} /> : <View style={styles.line}>{[item[0], item[1]].map(drawTile)}</View>
      }
      refreshControl={refreshControl}
      ListEmptyComponent={empty}
    />
  );
}

export const SectionTitle = ({ title }: { title: string }) => <Text style={styles.title}>{title}</Text>;

const styles = StyleSheet.create({
  title: { paddingHorizontal: 12, paddingTop: 14, paddingBottom: 4, fontSize: 15, fontWeight: 'bold', color: darkText },
  line: { flexDirection: 'row', gap: 10, paddingHorizontal: 12, paddingVertical: 5 },
  place: { flex: 1 },
  tile: { flexGrow: 1, justifyContent: 'center', minHeight: 44, padding: 6, borderWidth: 1, borderRadius: 4, borderColor: separator },
  selected: { borderColor: accent, backgroundColor: accent },
  text: { fontSize: 13, color: darkText, textAlign: 'center' },
  onBrand: { color: 'white' },
});
