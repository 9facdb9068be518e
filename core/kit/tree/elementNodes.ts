import { Children, isValidElement, type ReactElement, type ReactNode } from 'react';

import type { TreeNodeDescriptor } from '~/core/tree/descriptor';
import type { TreeNodeState } from '~/core/tree/TreeNodeState';

import type { TreeNodeProps } from './TreeNode';

interface ElementDescriptor extends TreeNodeDescriptor {
  $element: ReactElement<TreeNodeProps>;
  children?: ReactNode;
}

/** A node written as an element: its properties are the node's. */
export const treeNodeDescriptorOfElement = (element: ReactElement<TreeNodeProps>): ElementDescriptor => ({
  key: element.key ?? undefined,
  ...element.props,
  $element: element,
});

/** The nodes that a tree, or one of its nodes, holds as child elements. */
export function getNodesFromChildren(parent: TreeNodeState | undefined, children: unknown) {
  const nodes = parent ? (parent.descriptor as ElementDescriptor).children : (children as ReactNode);
  const elements: ReactElement<TreeNodeProps>[] = [];
  Children.forEach(nodes, node => isValidElement<TreeNodeProps>(node) && elements.push(node));
  return elements.length ? elements.map(treeNodeDescriptorOfElement) : undefined;
}
