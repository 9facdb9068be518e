import { use, useEffect } from 'react';

import { setErrorNotified } from '~/core/errors/errorWording';
import { ListHeights } from '~/core/list/VirtualList';

/** Stands in a list's footer that says why a load has failed. Whoever sees the whole list reads it there, and needs no toast. */
export function ToldAtEnd({ error }: { error: unknown }) {
  const heights = use(ListHeights);
  useEffect(() => {
    const { content, window } = heights.current;
    if (error && content <= window) setErrorNotified(error);
  }, [error, heights]);
  return null;
}
