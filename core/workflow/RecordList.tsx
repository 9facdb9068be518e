import type { ComponentProps, ComponentType } from 'react';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { VirtualList } from '~/core/list/VirtualList';
import type { LocateItem } from '~/core/map/LocationCard';
import { useNavigate2MapNavigation } from '~/core/map/useNavigate2MapNavigation';
import { useNavigation } from '~/core/navigation/navigation';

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
  /** A long press. */
  onHold?: (record: Item) => void;
  /** A record as the map shows it. The map opens with all that are loaded. */
  placeOf?: (record: Item) => LocateItem;
  /** The map opens with that one record instead. */
  locatesAlone?: boolean;
}

const keyOf = ({ uuid }: { uuid?: string | null }, index: number) => uuid || String(index);

/** Records as cards. A screen with filters or tabs draws it below them; a plain one is made by `createRecordList`. */
export function RecordList<Item extends { uuid?: string | null }>({
  list,
  Card,
  onOpen,
  onHold,
  placeOf,
  locatesAlone,
}: RecordListProps<Item>) {
  const openMap = useNavigate2MapNavigation();
  const { isFocused } = useNavigation();
  const { bottom } = useSafeAreaInsets();
  const records = list.data ?? [];
  return (
    <VirtualList
      keyExtractor={keyOf}
      ListFooterComponentStyle={{ paddingBottom: bottom }}
      {...list}
      // In a browser the rows of a covered list can lose their height, which makes every page the end.
      onEndReached={() => isFocused() && list.onEndReached?.()}
      renderItem={({ item, index }) => (
        <Card
          record={item}
          index={index}
          onPress={() => onOpen(item)}
          onLongPress={onHold && (() => onHold(item))}
          onLocate={
            placeOf &&
            (() => openMap(locatesAlone ? { data: [placeOf(item)], initialIndex: 0 } : { data: records.map(placeOf), initialIndex: index }))
          }
        />
      )}
    />
  );
}
