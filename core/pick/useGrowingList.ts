import { useRef, useState } from 'react';

import type { PickListOptions } from './usePickList';

/** The items of a pick list, and those that `getData` adds whenever the end is reached. */
export function useGrowingList<Item>({ data = [], getData: getMore }: PickListOptions<Item>) {
  const getData = typeof data === 'function' ? (count: number) => (count ? [] : data()) : getMore;
  const [items, setItems] = useState<readonly Item[]>(typeof data === 'function' ? [] : data);
  // One that opens without items asks for them at once.
  const [isLoading, setIsLoading] = useState(!items.length && getData !== undefined);
  const [error, setError] = useState<unknown>();
  const progress = useRef<'open' | 'busy' | 'failed' | 'complete'>('open');

  async function load(ask: NonNullable<typeof getData>) {
    progress.current = 'busy';
    setError(undefined);
    try {
      const more = ask(items.length, items.at(-1));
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
