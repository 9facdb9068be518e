import { useState } from 'react';

import { defaultNode, type SellingNode } from '../state/orgTree';
import { useSellingTree, type TreeOptions } from './useSellingTree';

/** The node that a screen is about: the tree's first of a type, until another is set. The third is the load of the tree. */
export function useOrg(type?: string, options?: TreeOptions) {
  const [tree, treeLoad] = useSellingTree(options);
  const [held, setNode] = useState<SellingNode>();
  const node = held ?? defaultNode(tree, type);
  // A tree that arrives later must not change it.
  if (node !== held) setNode(node);
  return [node, setNode, treeLoad] as const;
}
