import { isRecord } from '~/core/tools/isRecord';

import type { TreeNodeDescriptor } from './descriptor';
import type { TreeNodeState } from './TreeNodeState';

const flags = ['isLeaf', 'disabled', 'selectable', 'checkable', 'checkDisabled'] as const;

/** What an item of nested data says of its node. */
export function treeNodeDescriptorOf(data: unknown): TreeNodeDescriptor {
  if (!isRecord(data)) return { data };
  const descriptor: TreeNodeDescriptor = { data, name: data.name as TreeNodeDescriptor['name'] };
  if (typeof data.key === 'string') descriptor.key = data.key;
  for (const flag of flags) {
    const value = data[flag];
    if (typeof value === 'boolean') descriptor[flag] = value;
  }
  return descriptor;
}

/** Root nodes from a list, the others from the `children` of their parent's record. */
export function getNodesFromNestedData(parent: TreeNodeState | undefined, data: unknown) {
  const items = parent ? isRecord(parent.data) && parent.data.children : data;
  return Array.isArray(items) ? items.map(treeNodeDescriptorOf) : undefined;
}
