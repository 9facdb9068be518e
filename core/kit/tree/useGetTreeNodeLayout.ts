import { useCallback } from 'react';

import { useTheme } from '../ThemeProvider';

/** Where a list finds a row of a tree without measuring it. */
export function useGetTreeNodeLayout({ headerLength = 0, separatorLength = 0 } = {}) {
  const { tree_node_height: length } = useTheme();
  return useCallback(
    (_data: unknown, index: number) => ({ length, offset: (separatorLength + length) * index + headerLength, index }),
    [headerLength, separatorLength, length],
  );
}
