import { useQuery } from '@tanstack/react-query';
import { useMemo } from 'react';

import { Fallback, FallbackResponse } from '~/core/ui/Fallback';
import { Tree, type TreeProps } from '~/core/ui/tree/Tree';
import type { TreeNodeData } from '~/core/ui/tree/useTreeState';

import { flattenTree, type DeviceSearchEntry } from './deviceEntries';
import type { DeviceTreeNode, MonitorVariant } from './endpoints';
import { queryDeviceTree } from './queries';

const mapNodeToTreeNode = (node: DeviceTreeNode): TreeNodeData<DeviceTreeNode> => ({
  id: node.id,
  label: node.name,
  children: node.children?.map(mapNodeToTreeNode),
  data: node,
  disabled: !node.hasRealTimeMeasurement,
});

interface MonitorDeviceTreeProps extends Omit<TreeProps<DeviceTreeNode>, 'data'> {
  variant?: MonitorVariant;
  onNodeSelect?: (entry: DeviceSearchEntry) => void;
}

/** All that the user has, down to the devices. Only those with live values can be selected. */
export function MonitorDeviceTree({
  variant = 'default',
  selectionMode = 'single',
  onSelectionChange,
  onNodeSelect,
  ...tree
}: MonitorDeviceTreeProps) {
  const { data: roots, isPending, error, refetch } = useQuery(queryDeviceTree(variant));
  const nodes = useMemo(() => roots?.map(mapNodeToTreeNode), [roots]);
  if (!roots?.length) {
    return (
      <Fallback>
        <FallbackResponse isPending={isPending} error={error} description="暂无设备" onRetry={() => void refetch()} />
      </Fallback>
    );
  }
  const select = (ids: readonly string[]) => {
    onSelectionChange?.(ids);
    const entry = flattenTree(roots).find(({ node }) => node.id === ids[0]);
    if (entry) onNodeSelect?.(entry);
  };
  return <Tree {...tree} data={nodes} selectionMode={selectionMode} onSelectionChange={select} />;
}
