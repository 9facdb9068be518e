import { isNodeCheckEnabled } from './descriptor';
import type { TreeNodeState } from './TreeNodeState';

export interface DerivedChecks<D> {
  checked: ReadonlySet<TreeNodeState<D>>;
  halfChecked: ReadonlySet<TreeNodeState<D>>;
}

/**
 * Carries stored checks upwards: a node whose check-enabled children are all checked is checked, and one above
 * some checks only is half-checked. It looks at the stored nodes and the way up from them, not at the whole tree.
 */
export function deriveChecks<D>(stored: ReadonlySet<string>, getNode: (key: string) => TreeNodeState<D> | undefined): DerivedChecks<D> {
  const passesDown = (node: TreeNodeState<D> | undefined) => !!node && stored.has(node.key) && isNodeCheckEnabled(node);
  const checked = new Set<TreeNodeState<D>>();
  for (const key of stored) {
    const node = getNode(key);
    // Below a stored parent a check says nothing new.
    if (node && !passesDown(node.parent) && isNodeCheckEnabled(node)) checked.add(node);
  }

  const unchecked = new Map<TreeNodeState<D>, number>();
  for (const { parent } of checked) {
    if (!parent || !isNodeCheckEnabled(parent) || checked.has(parent)) continue;
    const left = (unchecked.get(parent) ?? parent.children!.filter(isNodeCheckEnabled).length) - 1;
    unchecked.set(parent, left);
    // The loop comes to it later: a set hands out what is added meanwhile.
    if (left === 0) checked.add(parent);
  }

  const halfChecked = new Set<TreeNodeState<D>>();
  for (const [parent, left] of unchecked) {
    if (left === 0) continue;
    for (let node: TreeNodeState<D> | undefined = parent; node && isNodeCheckEnabled(node) && !halfChecked.has(node); node = node.parent) {
      halfChecked.add(node);
    }
  }
  return { checked, halfChecked };
}
