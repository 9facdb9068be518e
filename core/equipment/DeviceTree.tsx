import { useCallback, useDeferredValue, useState } from 'react';

import { Empty } from '~/core/kit/Empty';
import { notifyError } from '~/core/kit/errorNotice';
import { TreeList, type TreeListProps } from '~/core/kit/tree/TreeList';
import { useAppDispatch, useAppSelector } from '~/core/store/hooks';
import type { TreeNodeSource } from '~/core/tree/descriptor';
import type { TreeNodeState } from '~/core/tree/TreeNodeState';

import { DeviceSelector, loadDeviceHierarchy, type HierarchyTarget, type Treeview } from './deviceHierarchy';
import { DefaultTreeviewName, type DeviceNode } from './deviceNode';
import type { DeviceTreeRoot, PickDeviceOptions } from './usePickDevice';

export interface DeviceTreeProps
  extends
    Omit<TreeListProps<DeviceNode, Treeview>, 'data' | 'getNodes' | 'getHeld' | 'children' | 'onLoadNodes'>,
    Pick<PickDeviceOptions, 'treeviewName' | 'root' | 'transform' | 'leafIfNoChildren'> {}

const rootKeyOf = (treeview: Treeview | undefined, root: DeviceTreeRoot) =>
  typeof root === 'string' ? root : treeview?.entity2Node[root.entityId];

/** One tree of devices, loaded as the user opens it. */
export function DeviceTree({ treeviewName = DefaultTreeviewName, root, transform, leafIfNoChildren = false, ...props }: DeviceTreeProps) {
  const dispatch = useAppDispatch();
  const known = useAppSelector(state => DeviceSelector.treeview(state, treeviewName));
  // To draw a room of 20,000 devices takes turns of its own, after that in which the store takes them in.
  const treeview = useDeferredValue(known);
  const rootKey = root && rootKeyOf(treeview, root);
  // Without data the list asks for the top level.
  const data = root && rootKey === undefined ? null : treeview;

  const getNodes = useCallback<TreeNodeSource<DeviceNode, Treeview>>(
    (parent, { nodes, nodeIndexs }) => {
      const top = rootKey === undefined ? nodeIndexs : nodes[rootKey] && [rootKey];
      const above = parent?.path.map(({ key }) => key);
      return (parent ? nodes[parent.key]?.children : top)?.flatMap(key => {
        const node = nodes[key];
        // The service may put a node below itself.
        if (!node || above?.includes(key)) return [];
        const isLeaf = !!node.leaf || (leafIfNoChildren && node.children?.length === 0);
        const row = { key, name: node.name, isLeaf, data: node };
        const kept = transform ? transform(row, parent) : true;
        return kept === true ? row : kept || [];
      });
    },
    [rootKey, leafIfNoChildren, transform],
  );

  const getHeld = (node: TreeNodeState<DeviceNode> | undefined, { nodes, nodeIndexs }: Treeview) =>
    node ? nodes[node.key]?.children : rootKey === undefined ? nodeIndexs : undefined;

  const target: HierarchyTarget = { treeviewName, ...(typeof root === 'string' ? { key: root } : root) };
  const isLoading = useAppSelector(DeviceSelector.isLoadingDeviceHierarchy(target)) || treeview !== known;
  const [error, setError] = useState<unknown>();
  const load = async (node?: TreeNodeState<DeviceNode>, { quiet } = { quiet: false }) => {
    const isEmpty = !data || !getNodes(undefined, data)?.length;
    const ended = await dispatch(loadDeviceHierarchy(node ? { treeviewName, key: node.key } : target));
    const failure = loadDeviceHierarchy.rejected.match(ended) && !ended.meta.aborted ? ended.error : undefined;
    if (quiet) return;
    if (!node) setError(failure);
    // An empty tree says itself why it is empty.
    if (failure && !isEmpty) notifyError(failure);
  };

  return (
    <TreeList<DeviceNode, Treeview>
      directory
      ListEmptyComponent={
        <Empty title={isLoading || error ? undefined : '没有数据'} loading={isLoading} error={error} onRetry={() => void load()} />
      }
      {...props}
      data={data}
      getNodes={getNodes}
      getHeld={getHeld}
      onLoadNodes={load}
    />
  );
}
