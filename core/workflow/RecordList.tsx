import { type ComponentProps, type ComponentType, useCallback } from 'react';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { Messager } from '~/core/kit/Messager';
import { VirtualList } from '~/core/list/VirtualList';
import type { LocateItem } from '~/core/map/LocationCard';
import { useNavigate2MapNavigation } from '~/core/map/useNavigate2MapNavigation';
import { useNavigation } from '~/core/navigation/navigation';
import { useFunc } from '~/core/tools/reactHooks';

export interface CardProps<Item> {
  record: Item;
  index: number;
  onPress: () => void;
  onLongPress?: () => void;
  /** Absent in a list whose records have no place. */
  onLocate?: () => void;
}

/** The rows and their states, as one of the paging hooks gives them. */
export type Paged<Item> = Omit<ComponentProps<typeof VirtualList<Item>>, 'renderItem'>;

export interface RecordListProps<Item> {
  list: Paged<Item>;
  Card: ComponentType<CardProps<Item>>;
  onOpen: (record: Item) => void;
  /** Tells the rows apart: the `uuid` unless given. */
  keyOf?: (record: Item) => unknown;
  /** What the screen opens by, unless that is the key. A record without it can be read in the list, but its screen would begin a new one. */
  idOf?: (record: Item) => unknown;
  /** A long press. */
  onHold?: (record: Item) => void;
  /** A record as the map shows it. The map opens with all that are loaded. */
  placeOf?: (record: Item) => LocateItem;
  /** The map opens with that one record instead. */
  locatesAlone?: boolean;
}

const uuidOf = (record: object) => 'uuid' in record && record.uuid;

/** Records as cards. A screen with filters or tabs draws it below them; a plain one is made by `createRecordList`. */
export function RecordList<Item extends object>({
  list,
  Card,
  onOpen,
  keyOf = uuidOf,
  idOf = keyOf,
  onHold,
  placeOf,
  locatesAlone,
}: RecordListProps<Item>) {
  const openMap = useNavigate2MapNavigation();
  const { isFocused } = useNavigation();
  const { bottom } = useSafeAreaInsets();

  const open = useFunc((record: Item) => (idOf(record) ? onOpen(record) : Messager.warn('该记录数据不完整，无法打开')));
  const hold = useFunc((record: Item) => onHold?.(record));
  const locate = useFunc((record: Item) => {
    if (!placeOf) return;
    const records = locatesAlone ? [record] : (list.data ?? []);
    openMap({ data: records.map(placeOf), initialIndex: records.indexOf(record) });
  });
  const [holds, locates] = [Boolean(onHold), Boolean(placeOf)];
  // While it stays the same, the list draws only the cards whose record has changed.
  const renderItem = useCallback(
    ({ item, index }: { item: Item; index: number }) => (
      <Card
        record={item}
        index={index}
        onPress={() => open(item)}
        onLongPress={holds ? () => hold(item) : undefined}
        onLocate={locates ? () => locate(item) : undefined}
      />
    ),
    [Card, open, hold, locate, holds, locates],
  );

  return (
    <VirtualList
      keyExtractor={(record, index) => String(keyOf(record) || index)}
      ListFooterComponentStyle={{ paddingBottom: bottom }}
      {...list}
      // In a browser the rows of a covered list can lose their height, which makes every page the end.
      onEndReached={() => isFocused() && list.onEndReached?.()}
      renderItem={renderItem}
    />
  );
}
