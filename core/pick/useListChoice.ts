import { skipToken, type SkipToken } from '@tanstack/react-query';
import { useState } from 'react';

import { useRequest, type Source } from '~/core/query/useRequest';
import type { Prerequisite } from '~/core/state/Prerequisite';

import { loadList } from './loadList';

/** The entries of a picker, or why they are not there. */
export interface ChoiceList<Item> extends Prerequisite {
  items?: readonly Item[];
  /** Lets a press open the list before they are there; else it only asks for them again. */
  load?: () => Promise<readonly Item[]>;
}

export interface Choice<Item> extends ChoiceList<Item> {
  value?: Item;
  onValueChange: (item: Item) => void;
}

interface Settings<Item> {
  /** What the list belongs to, such as a unit's id: a pick holds only as long as this stays. */
  parent?: string | number;
  /** Finds the picked entry again in a list that was read anew; its `name` unless given. */
  keyOf?: (item: Item) => unknown;
}

/** The entry that was picked as long as it is listed, else the first. It follows from the list at once, so nothing is asked for a former one. */
export function useListChoice<Item extends { name?: unknown }>(
  list: ChoiceList<Item>,
  { parent, keyOf = item => item.name }: Settings<Item> = {},
): Choice<Item> {
  const [picked, setPicked] = useState<{ item: Item; parent?: string | number }>();
  if (picked && picked.parent !== parent) setPicked(undefined);
  const { items = [] } = list;
  const kept =
    picked &&
    picked.parent === parent &&
    (items.includes(picked.item) ? picked.item : items.find(item => keyOf(item) === keyOf(picked.item)));
  return { ...list, value: kept || items[0], onValueChange: item => setPicked({ item, parent }) };
}

/** A choice from a list that is read through the cache. Other arguments drop the pick and bring another list. */
export function useLoadedChoice<Args, Item extends { name?: unknown }>(
  source: Source<Args, readonly Item[]>,
  args: NoInfer<Args> | SkipToken,
  { keyOf }: Pick<Settings<Item>, 'keyOf'> = {},
) {
  const { data: items, error, isValidating, mutate } = useRequest(source, args);
  const list = {
    items,
    loading: !items && isValidating,
    failed: !items && !isValidating && error !== undefined,
    retry: () => void mutate(),
    load: args === skipToken ? undefined : () => loadList(source, args),
  };
  return useListChoice(list, { parent: args === skipToken ? undefined : JSON.stringify(args), keyOf });
}
