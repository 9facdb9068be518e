import { useEffect, useState } from 'react';

const SIZE = 20;

/**
 * The rows to draw of a long list that can't be a virtual one, since it stands within a scrolling page: the first at once, and more
 * with each turn, so that the app reacts in between. Memoised rows are drawn but once.
 */
export function usePortions<Row>(rows: readonly Row[]) {
  const [count, setCount] = useState(SIZE);
  const isWhole = count >= rows.length;
  useEffect(() => {
    if (isWhole) return;
    const timer = setTimeout(() => setCount(count + SIZE));
    return () => clearTimeout(timer);
  }, [count, isWhole]);
  return isWhole ? rows : rows.slice(0, count);
}
