import type { TreeNodeState } from './TreeNodeState';
import type { TreeState } from './TreeState';

export interface Linked<K> {
  readonly key: K;
  readonly parent?: Linked<K>;
}

/** The keys of the nodes that match and of all above them, and of those above alone, which open the way. */
export function matchTree<K, Node extends Linked<K>>(nodes: Iterable<Node>, matches: (node: Node) => boolean) {
  const paths = new Set<K>();
  const ancestors = new Set<K>();
  for (const node of nodes) {
    if (!matches(node)) continue;
    paths.add(node.key);
    for (let above = node.parent; above && !ancestors.has(above.key); above = above.parent) {
      ancestors.add(above.key);
      paths.add(above.key);
    }
  }
  return { paths, ancestors };
}

/** Looks for a text in the names of all nodes that are loaded, open or not. */
export const getMatchResult = <D>(tree: TreeState<D>, text: string) =>
  matchTree<string, TreeNodeState<D>>(text ? tree.getAllNodes() : [], ({ name }) => typeof name === 'string' && name.includes(text));
