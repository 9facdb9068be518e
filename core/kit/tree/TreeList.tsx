/*
 * Joins a tree's state to a virtual list: `useTree` turns the options into a tree, its actions and
 * a refresh state, and the list shows the tree's visible nodes as flat rows. Taps in a row call
 * the actions, the tree changes, and the new rows come back through the same path. After drawing,
 * effects report the tree to the caller and ask for a root level that is missing. The handle
 * offers the same actions together with scrolling.
 */
import type { FlashListRef } from '@shopify/flash-list';
import { useCallback, useEffect, useImperativeHandle, useMemo, useRef, useState, type ReactElement, type Ref } from 'react';

import type { RefreshControlProps } from '~/core/device/RefreshControl';
import { useFunc } from '~/core/tools/reactHooks';
import type { TreeNodeState } from '~/core/tree/TreeNodeState';
import { TreeRows, type TreeRowsProps } from '~/core/tree/TreeRows';
import type { TreeState } from '~/core/tree/TreeState';

import { CustomRefreshControl } from '../CustomRefreshControl';
import type { TreeActions } from './PureTreeNode';
import { TreeNode } from './TreeNode';
import type { useGetTreeNodeLayout } from './useGetTreeNodeLayout';
import { useTree, type TreeOptions } from './useTree';

type Scroll<D> = FlashListRef<TreeNodeState<D>>;
type ScrollOptions = Omit<Parameters<Scroll<unknown>['scrollToIndex']>[0], 'index'>;

export interface TreeListHandle<D = unknown> extends TreeActions, Pick<Scroll<D>, 'scrollToEnd' | 'scrollToItem' | 'scrollToOffset'> {
  readonly state: TreeState<D>;
  scrollToIndex: (options: ScrollOptions & { index: number }) => void;
  /** Scrolls to a node that shows. */
  scrollToNode: (options: ScrollOptions & { key: string }) => void;
}

export interface TreeNodeRenderProps<D = unknown> extends TreeActions {
  directory?: boolean;
  node: TreeNodeState<D>;
  index: number;
}

interface Refresh {
  refreshing: boolean;
  onRefresh: () => void;
}

/**
 * The list settings a caller may give directly. Those left out are set by the tree or have a form
 * of their own in its props.
 */
type PassedOn<D> = Omit<
  TreeRowsProps<TreeNodeState<D>>,
  'data' | 'picked' | 'renderItem' | 'keyExtractor' | 'refreshControl' | 'children' | 'ref'
>;

export interface TreeListProps<D = unknown, Data = unknown> extends TreeOptions<D, Data>, PassedOn<D> {
  renderNode?: (props: TreeNodeRenderProps<D>) => ReactElement | null;
  directory?: boolean;
  onTreeStateChange?: (state: TreeState<D>) => void;
  initialScrollKey?: string;
  /** A control, or what makes one of the tree's own pull-to-refresh. */
  refreshControl?: ReactElement<RefreshControlProps> | ((refresh: Refresh) => ReactElement<RefreshControlProps>);
  /** Rows are found without it. */
  getItemLayout?: ReturnType<typeof useGetTreeNodeLayout>;
  ref?: Ref<TreeListHandle<D>>;
}

/** A virtual tree. `data`, `getNodes`, `filter` and the key lists are compared by identity. */
export function TreeList<D = unknown, Data = unknown>({
  renderNode,
  directory,
  onTreeStateChange,
  initialScrollIndex,
  initialScrollKey,
  refreshControl,
  refreshing,
  onRefresh,
  getItemLayout: _,
  extraData,
  ref,
  ...options
}: TreeListProps<D, Data>) {
  const { tree, descriptor, actions, refresh, canLoad, others } = useTree<D, Data, PassedOn<D>>(options);
  // Empty until the rows are mounted, so the handle looks it up at each call and does nothing
  // before that.
  const list = useRef<Scroll<D>>(null);

  const report = useFunc(() => onTreeStateChange?.(tree));
  // Also runs after the first draw, so the listener hears of the initial state and not only of
  // changes.
  useEffect(report, [report, tree]);
  // Without a key, `load` asks for the root level. An empty root list counts as present and is not
  // asked for again.
  const loadMissingRoot = useFunc(() => {
    if (!tree.rootNodes) actions.load();
  });
  useEffect(loadMissingRoot, [loadMissingRoot]);

  // Worked out once, on mount: a later change of either prop does not move the list. The index
  // wins over the key, even when it is 0. Among the visible keys a, b, c, the key c gives 2; a key
  // that does not show gives -1 and so no initial position.
  const [firstIndex] = useState(() => {
    const index = initialScrollIndex ?? tree.visibleFlatData.findIndex(({ key }) => key === initialScrollKey);
    return index < 0 ? undefined : index;
  });
  // A `renderNode` written inline is a new function at each draw, and so makes a new `renderItem`
  // each time; a stable one spares the rows that work.
  const renderItem = useCallback(
    ({ item: node, index }: { item: TreeNodeState<D>; index: number }) =>
      renderNode ? renderNode({ directory, node, index, ...actions }) : <TreeNode directory={directory} node={node} {...actions} />,
    [renderNode, directory, actions],
  );

  // Built again when the tree or the actions change, so `state` should be read from the ref each
  // time and not from a handle kept earlier.
  useImperativeHandle(
    ref,
    () => ({
      ...actions,
      state: tree,
      scrollToEnd: options => list.current?.scrollToEnd(options),
      scrollToIndex: options => void list.current?.scrollToIndex(options),
      scrollToItem: options => list.current?.scrollToItem(options),
      scrollToOffset: options => list.current?.scrollToOffset(options),
      scrollToNode: ({ key, ...options }) => {
        const node = tree.getNodeState(key, true);
        // An unknown key ends as -1 and nothing scrolls, so a caller need not check first. The
        // index found here is written after the caller's options and wins over one among them.
        const index = node ? tree.getFlatIndex(node) : -1;
        if (index >= 0) void list.current?.scrollToIndex({ ...options, index });
      },
    }),
    [tree, actions],
  );

  // A function is called with the tree's own refresh state, and an element is used as it is.
  // Otherwise the stock control appears only if there is something to run: the caller's
  // `onRefresh` or the tree's own loading. A caller's `refreshing` of false is kept, as only null
  // or undefined gives way to the tree's flag.
  const control =
    typeof refreshControl === 'function'
      ? refreshControl(refresh)
      : (refreshControl ??
        ((onRefresh || canLoad) && (
          <CustomRefreshControl refreshing={refreshing ?? refresh.refreshing} onRefresh={onRefresh ?? refresh.onRefresh} />
        )));
  // The passed-on settings come first, so those the tree depends on, such as the data and the
  // keys, cannot be replaced by them.
  return (
    <TreeRows
      {...others}
      ref={list}
      data={tree.visibleFlatData}
      picked={descriptor}
      keyExtractor={node => node.key}
      // The nodes stay the same objects when their state changes.
      extraData={useMemo(() => [descriptor, extraData], [descriptor, extraData])}
      initialScrollIndex={firstIndex}
      refreshControl={control || undefined}
      renderItem={renderItem}
    />
  );
}

// Lets a `renderNode` fall back on the standard row for the nodes it does not draw itself.
TreeList.Node = TreeNode;
