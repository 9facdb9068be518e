import { iterateTreeData } from '~/core/tree/iterateTreeData';

import type { DeviceTreeNode } from './endpoints';

/** A device that can be monitored. */
export interface DeviceSearchEntry {
  node: DeviceTreeNode;
  /** From the root down to the node, which is the last. */
  path: readonly DeviceTreeNode[];
}

/** In the order in which the tree shows them when all is open. */
export const flattenTree = (roots: readonly DeviceTreeNode[]): DeviceSearchEntry[] =>
  [...iterateTreeData({ getRoots: () => roots, getChildren: ({ children }) => children })]
    .filter(([node]) => node.hasRealTimeMeasurement)
    .map(([node, path]) => ({ node, path }));

export const namesOf = ({ path }: DeviceSearchEntry) => path.map(({ name }) => name);

/** The parameters by which the monitor page shows a device. */
export const monitorParamsOf = (entry: DeviceSearchEntry) => ({ deviceId: entry.node.id, path: namesOf(entry).join('/') });
