import { useRef, useState } from 'react';

import type { PickListOptions } from './usePickList';

/** The items of a pick list, and those that `getData` adds whenever the end is reached. */
export function useGrowingList<Item>({ data, getData }: PickListOptions<Item>) {
  const [items, setItems] = useState<readonly Item[]>(data ?? []);
  const [isLoading, setIsLoading] = useState(false);
  const [error, setError] = useState<unknown>();
  const progress = useRef<'open' | 'busy' | 'failed' | 'complete'>('open');

  async function load(getMore: NonNullable<typeof getData>) {
    progress.current = 'busy';
    setError(undefined);
    try {
      const more = getMore(items.length, items.at(-1));
      setIsLoading(more instanceof Promise);
      const added = await more;
      if (added.length) setItems([...items, ...added]);
      progress.current = added.length ? 'open' : 'complete';
    } catch (failure) {
      setError(failure);
      progress.current = 'failed';
    }
    setIsLoading(false);
  }

  const loadAfter = (state: 'open' | 'failed') => () => {
    if (getData && progress.current === state) void load(getData);
  };
  // The failure's own row moves the end of the list: only the user tries again.
  return { items, isLoading, error, loadMore: loadAfter('open'), retry: loadAfter('failed') };
}
