import type { ReactNode } from 'react';

import type { TreeNodeState } from '~/core/tree/TreeNodeState';

import { PureDirectoryTreeNode, PureTreeNode, type TreeRowProps } from './PureTreeNode';

export interface TreeNodeProps<D = unknown> extends TreeRowProps {
  directory?: boolean;
  node?: TreeNodeState<D>;
  /** The row number: nothing that shows. */
  index?: number;
  /** The nodes below, in a tree written as elements. */
  children?: ReactNode;
}

const fields = [
  'name',
  'isLeaf',
  'expanded',
  'selected',
  'checked',
  'halfChecked',
  'loading',
  'disabled',
  'selectable',
  'checkable',
  'checkDisabled',
  'level',
  'childrenReady',
] as const satisfies readonly (keyof TreeRowProps & keyof TreeNodeState)[];

/** The row of a node; what is given beside the node wins over the node's own. */
export function TreeNode<D>({ directory, node, index: _index, children: _children, ...given }: TreeNodeProps<D>) {
  const own = node && { nodeKey: node.key, ...Object.fromEntries(fields.map(field => [field, node[field]])) };
  const Row = directory ? PureDirectoryTreeNode : PureTreeNode;
  return <Row {...own} {...given} />;
}
