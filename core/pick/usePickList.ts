import { useCallback } from 'react';

import { useNavigation } from '~/core/navigation/navigation';

/** An item by its position, by its key, or the item itself. */
export type PickListTarget<Item> = number | string | Item;

export interface PickListOptions<Item> {
  /** What loads them, where they may not be there yet: the list opens at once, and waits, fails and tries again by itself. */
  data?: readonly Item[] | (() => readonly Item[] | Promise<readonly Item[]>);
  /** Gets the very items of `data` that were picked. Leaving the list calls nothing. */
  onFinish?: (items: Item[]) => void;
  title?: string;
  multiple?: boolean;
  selected?: readonly PickListTarget<Item>[];
  /** Where the list starts; at the first selected item unless given. */
  initial?: PickListTarget<Item>;
  /** By default the first of `key`, `id` and `identifier` that the first item has, else the position. */
  keyExtractor?: (item: Item, index: number) => string;
  /** By default the first of `title` and `name` that the first item has, else the item as text. */
  titleExtractor?: (item: Item, index: number) => string;
  /** On for more than ten items unless given. */
  filterEnabled?: boolean;
  /** May offer items that are not among `data`, such as the typed text itself. */
  filter?: (text: string | undefined, items: readonly Item[]) => readonly Item[];
  filterPlaceholder?: string;
  /** Asked for more at the end of the list, until it gives none. */
  getData?: (count: number, last: Item | undefined) => readonly Item[] | Promise<readonly Item[]>;
}

/** Lets the user pick from a list on a screen of its own. */
export function usePickList() {
  const { navigate } = useNavigation();
  return useCallback(<Item>(options: PickListOptions<Item>) => navigate('PickList', options), [navigate]);
}
