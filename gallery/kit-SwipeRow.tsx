/*
 * Shows 200 swipeable rows in four kinds: plain, with a label, not deletable and not swipeable. A
 * delete marks the row by its id, waits, then takes it out of the state. A tap on the card only
 * shows a message.
 */
import { range } from 'es-toolkit';
import { useState } from 'react';
import { Text } from 'react-native';

import { Messager } from '~/core/kit/Messager';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { SwipeRow, type SwipeRowProps } from '~/core/kit/SwipeRow';
import { TouchableView } from '~/core/kit/TouchableView';
import { VirtualList } from '~/core/list/VirtualList';
import { delay } from '~/core/tools/basics';

/**
 * These props are spread last onto `SwipeRow`, so they win over the ones set there.
 */
const kinds: [string, Partial<SwipeRowProps>][] = [
  ['左滑删除', {}],
  ['按钮带文字', { label: '删除' }],
  ['不可删除', { deleteDisabled: true }],
  ['不可滑动', { enabled: false }],
];

/**
 * 50 rounds of 4 kinds, numbered from 1: round 2, kind 1 gives 2 * 4 + 1 + 1, so 工单 10.
 */
const all = range(50).flatMap(round => kinds.map(([text, props], at) => ({ id: `工单 ${round * kinds.length + at + 1}`, text, props })));

export default function SwipeRows() {
  const [rows, setRows] = useState(all);
  // Also passed as `extraData`, because `data` stays the same array while a row is only marked.
  const [deleting, setDeleting] = useState<string>();
  const remove = async (id: string) => {
    setDeleting(id);
    await delay(800);
    // Filters the latest list, not the one seen before the wait, so a removal finished meanwhile
    // is kept.
    setRows(before => before.filter(row => row.id !== id));
  };
  return (
    <VirtualList
      data={rows}
      extraData={deleting}
      keyExtractor={row => row.id}
      renderItem={({ item: { id, text, props } }) => (
        <SwipeRow id={id} radius={8} isDeleting={deleting === id} onDelete={() => void remove(id)} style={styles.row} {...props}>
          <TouchableView
            role="button"
            underlayColor="#F4F4F7"
            feedback="none"
            style={styles.card}
            onPress={() => Messager.info(`打开${id}`)}
          >
            <Text>{id}</Text>
            <Text style={styles.note}>{text}</Text>
          </TouchableView>
        </SwipeRow>
      )}
    />
  );
}

const styles = StyleSheet.create({
  row: { marginHorizontal: 12, marginTop: 12 },
  card: { gap: 6, padding: 16, borderRadius: 8, backgroundColor: 'white' },
  note: { color: '#888888' },
});
