import { isNodeCheckEnabled, isNodeSelectEnabled } from './descriptor';
import { flattenTree } from './flattenTree';
import { editKeys, toggleKey } from './keyList';
import type { TreeNodeState } from './TreeNodeState';
import type { TreeState } from './TreeState';

// What a key list becomes when the user acts on a node: the same list when nothing changes.
// `wanted` is the state to bring about; without it the node changes over. `force` passes over the node's own flags.

export function expandNode<D>(tree: TreeState<D>, key: string, wanted?: boolean) {
  const keys = tree.expandedKeys;
  const node = tree.getNodeState(key);
  if (!node || node.isLeaf) return keys;
  const open = wanted ?? !node.expanded;
  if (!tree.descriptor.autoExpandParent) return toggleKey(keys, key, open);
  return editKeys(keys, next => {
    if (open) node.path.forEach(above => next.add(above.key));
    else [node, ...tree.getFlatData(node, null)].forEach(below => next.delete(below.key));
  });
}

export function selectNode<D>(tree: TreeState<D>, key: string, wanted?: boolean, { multiple = false, force = false } = {}) {
  const keys = tree.selectedKeys;
  const node = tree.getNodeState(key);
  if (!node || !(force || isNodeSelectEnabled(node))) return keys;
  return toggleKey(keys, key, wanted ?? !node.selected, multiple);
}

export function checkNode<D>(tree: TreeState<D>, key: string, wanted?: boolean, { force = false } = {}) {
  const keys = tree.checkedKeys;
  const node = tree.getNodeState(key);
  if (!node || !(force || isNodeCheckEnabled(node))) return keys;
  const check = wanted ?? !node.checked;
  if (tree.descriptor.checkIndependent) return toggleKey(keys, key, check);
  return editKeys(keys, next => {
    const put = (one: TreeNodeState<D>) => (check ? next.add(one.key) : next.delete(one.key));
    put(node);
    flattenTree(checkEnabledChildren(node), checkEnabledChildren, put);
    if (check) checkFullParents(next, node);
    else uncheckParents(next, node);
  });
}

const checkEnabledChildren = <D>(node: TreeNodeState<D>) => node.children?.filter(isNodeCheckEnabled);

/** A parent joins when all its children, not only the check-enabled ones, are stored. */
function checkFullParents<D>(next: Set<string>, { parent }: TreeNodeState<D>) {
  for (; parent && isNodeCheckEnabled(parent); { parent } = parent) {
    if (next.has(parent.key)) continue;
    if (!parent.children?.every(child => next.has(child.key))) return;
    next.add(parent.key);
  }
}

/** A stored parent may have stood for nodes that are not stored themselves: those beside the way up to it stay checked. */
function uncheckParents<D>(next: Set<string>, node: TreeNodeState<D>) {
  const beside: TreeNodeState<D>[] = [];
  for (let { parent } = node, child = node; parent && isNodeCheckEnabled(parent); child = parent, { parent } = parent) {
    for (const other of parent.children ?? []) if (other !== child && isNodeCheckEnabled(other)) beside.push(other);
    if (next.delete(parent.key)) beside.splice(0).forEach(other => next.add(other.key));
  }
}
