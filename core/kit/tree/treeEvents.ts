/*
 * Describes what a tree offers its owner before it changes a key list: the list before and after,
 * the node, and the flag it would get. Preventing the event leaves the list as it was.
 */
import type { Preventable } from '~/core/kit/assignPreventDefaultEvent';
import type { TreeNodeState } from '~/core/tree/TreeNodeState';

export interface TreeExpandEvent<D = unknown> extends Preventable {
  nextExpandedKeys: readonly string[];
  prevExpandedKeys: readonly string[];
  node: TreeNodeState<D>;
  expanded: boolean;
}

export interface TreeSelectEvent<D = unknown> extends Preventable {
  nextSelectedKeys: readonly string[];
  prevSelectedKeys: readonly string[];
  node: TreeNodeState<D>;
  selected: boolean;
}

export interface TreeCheckEvent<D = unknown> extends Preventable {
  nextCheckedKeys: readonly string[];
  preCheckedKeys: readonly string[];
  node: TreeNodeState<D>;
  checked: boolean;
}
