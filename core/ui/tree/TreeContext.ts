import { createContext, use } from 'react';

import type { useTreeState } from './useTreeState';

/** What all rows of a tree share. */
export interface TreeContextValue extends ReturnType<typeof useTreeState> {
  selectionMode: string;
  isLoadingNode: (id: string) => boolean;
  indentWidth: number;
  showExpandIcon: boolean;
}

export const TreeContext = createContext<TreeContextValue | undefined>(undefined);

export function useTreeContext() {
  const tree = use(TreeContext);
  if (!tree) throw new Error('useTreeContext must be used within a TreeProvider');
  return tree;
}
