import type { ReactNode } from 'react';

import type { TreeNodeState } from './TreeNodeState';

/** What a source gives for one node. */
export interface TreeNodeDescriptor<D = unknown> {
  key?: string;
  name?: ReactNode;
  isLeaf?: boolean;
  /** Absent flags take the tree's value. */
  disabled?: boolean;
  selectable?: boolean;
  checkable?: boolean;
  checkDisabled?: boolean;
  /** The caller's record. */
  data?: D;
}

// Both are typed as methods: what works on nodes with certain records can stand where any nodes are meant.
interface Functions<D, Data> {
  getNodes(parent: TreeNodeState<D> | undefined, data: Data): readonly TreeNodeDescriptor<D>[] | null | undefined;
  filter(node: TreeNodeState<D>): boolean;
}

/** Gives the nodes under `parent`, or the root nodes; nothing while they are not known. */
export type TreeNodeSource<D = unknown, Data = unknown> = Functions<D, Data>['getNodes'];

export type TreeNodeFilter<D = unknown> = Functions<D, unknown>['filter'];

/** What holds for the tree as a whole. Lists and filter are compared by identity. */
export interface TreeStateDescriptor<D = unknown> {
  expandedKeys: readonly string[];
  selectedKeys: readonly string[];
  checkedKeys: readonly string[];
  loadingKeys: readonly string[];
  /** When given, exactly these show half-checked; else it follows from `checkedKeys`. */
  halfCheckedKeys?: readonly string[];
  /** Checks do not pass between parents and children. */
  checkIndependent: boolean;
  /** A node is open, too, when one of its children is. */
  autoExpandParent: boolean;
  disabled: boolean;
  selectable: boolean;
  checkable: boolean;
  /** Hides what it rejects, with all below. */
  filter?: TreeNodeFilter<D>;
}

const NO_KEYS: readonly string[] = [];

export const EMPTY_TREE_STATE_DESCRIPTOR: Omit<TreeStateDescriptor, 'filter'> = {
  expandedKeys: NO_KEYS,
  selectedKeys: NO_KEYS,
  checkedKeys: NO_KEYS,
  loadingKeys: NO_KEYS,
  checkIndependent: false,
  autoExpandParent: false,
  disabled: false,
  selectable: true,
  checkable: false,
};

export const isNodeCheckEnabled = (node: { checkable?: boolean; disabled?: boolean; checkDisabled?: boolean }) =>
  !!node.checkable && !node.disabled && !node.checkDisabled;

export const isNodeSelectEnabled = (node: { selectable?: boolean; disabled?: boolean }) => node.selectable !== false && !node.disabled;
