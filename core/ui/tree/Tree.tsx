import { memo, useCallback, useEffect, useMemo, useState, type ReactNode } from 'react';
import { View } from 'react-native';

import { useFunc } from '~/core/tools/reactHooks';
import { iterateTreeData } from '~/core/tree/iterateTreeData';
import { TreeRows, type TreeRowsProps } from '~/core/tree/TreeRows';

import { cn } from '../cn';
import { TreeContext, type TreeContextValue } from './TreeContext';
import { TreeNodeDefault, type TreeItemProps } from './TreeNodeDefault';
import { useTreeState, type FlatTreeNode, type TreeNodeData, type TreeStateOptions } from './useTreeState';

export interface TreeProps<D = unknown>
  extends TreeStateOptions<D>, Omit<TreeRowsProps<FlatTreeNode<D>>, 'data' | 'picked' | 'renderItem' | 'keyExtractor'> {
  data: readonly TreeNodeData<D>[] | undefined;
  renderItem?: (props: TreeItemProps<D>) => ReactNode;
  indentWidth?: number;
  /** For custom rows to read. */
  showExpandIcon?: boolean;
  className?: string;
  contentContainerClassName?: string;
}

/** The nodes above the wanted ones. */
function getWayTo<D>(ids: readonly string[] | undefined, data: TreeProps<D>['data']) {
  const wanted = new Set(ids);
  const open = new Set<string>();
  if (wanted.size === 0) return [];
  for (const [node, path] of iterateTreeData<TreeNodeData<D>>({ getRoots: () => data, getChildren: ({ children }) => children })) {
    if (!wanted.delete(node.id)) continue;
    path.slice(0, -1).forEach(({ id }) => open.add(id));
    if (wanted.size === 0) break;
  }
  return [...open];
}

interface ItemProps extends Omit<TreeItemProps, 'onToggleExpand' | 'onSelect'> {
  renderItem: (props: TreeItemProps) => ReactNode;
  toggle: (node: TreeNodeData) => void;
  pick: (node: TreeNodeData) => void;
}

/** Drawn again when its own node changes, not when another is opened or selected. */
const Item = memo(({ renderItem, toggle, pick, ...item }: ItemProps) =>
  renderItem({ ...item, onToggleExpand: () => toggle(item.node), onSelect: () => pick(item.node) }),
);

const canOpen = ({ hasChildren, children }: TreeNodeData) => !!hasChildren || !!children?.length;

/** A virtual tree of nodes that open, load their children when first opened, and can be selected. */
export function Tree<D = unknown>({
  data,
  renderItem = TreeNodeDefault,
  selectionMode = 'none',
  selectedIds,
  defaultSelectedIds,
  onSelectionChange,
  expandedIds,
  defaultExpandedIds,
  onExpansionChange,
  onLoadChildren,
  indentWidth = 20,
  showExpandIcon = true,
  className,
  ...listProps
}: TreeProps<D>) {
  // What is selected at first shows, unless the caller says what is open.
  const [firstExpandedIds] = useState(
    () => defaultExpandedIds ?? (expandedIds ? undefined : getWayTo(selectedIds ?? defaultSelectedIds, data)),
  );
  const state = useTreeState<D>({
    selectionMode,
    selectedIds,
    defaultSelectedIds,
    onSelectionChange,
    expandedIds,
    defaultExpandedIds: firstExpandedIds,
    onExpansionChange,
    onLoadChildren,
  });
  const { getNodeState, flattenNodes } = state;

  const loadBelow = (node: TreeNodeData) => {
    if (node.hasChildren && !node.children) void state.loadChildren(node.id);
  };
  const toggle = useFunc((node: TreeNodeData) => {
    if (!canOpen(node) && !onLoadChildren) return;
    const { expanded } = getNodeState(node.id);
    state.setNodeExpanded(node.id, !expanded);
    if (!expanded) loadBelow(node);
  });
  const pick = useFunc((node: TreeNodeData) => {
    if (!node.disabled) state.setNodeSelected(node.id, !getNodeState(node.id).selected);
  });
  const drawRow = useCallback(
    ({ item: { node, level }, index }: { item: FlatTreeNode<D>; index: number }) => (
      <Item
        renderItem={renderItem as ItemProps['renderItem']}
        toggle={toggle}
        pick={pick}
        node={node}
        index={index}
        level={level}
        indentWidth={indentWidth}
        hasChildren={canOpen(node)}
        {...getNodeState(node.id)}
      />
    ),
    [renderItem, toggle, pick, indentWidth, getNodeState],
  );

  const context = useMemo(
    () => ({ ...state, selectionMode, isLoadingNode: (id: string) => state.loadingIds.has(id), indentWidth, showExpandIcon }),
    [state, selectionMode, indentWidth, showExpandIcon],
  );
  const rows = useMemo(() => flattenNodes(data), [flattenNodes, data]);
  // What is open at first has had no press that would load it.
  useEffect(() => {
    for (const { node } of rows) if (getNodeState(node.id).expanded) loadBelow(node);
  }, []); // oxlint-disable-line react/exhaustive-deps
  return (
    <TreeContext value={context as TreeContextValue}>
      <View className={cn('flex-1', className)}>
        <TreeRows {...listProps} data={rows} picked={state.selectedIds} keyExtractor={({ node }) => node.id} renderItem={drawRow} />
      </View>
    </TreeContext>
  );
}
