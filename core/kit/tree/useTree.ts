import { useMemo, useState, type ReactNode } from 'react';

import { assignPreventDefaultEvent, type Preventable } from '~/core/kit/assignPreventDefaultEvent';
import { useReadAllAnew } from '~/core/state/useReadAnew';
import { useControlledState, useFunc } from '~/core/tools/reactHooks';
import type { TreeNodeSource, TreeStateDescriptor } from '~/core/tree/descriptor';
import { follow } from '~/core/tree/follow';
import { checkNode, expandNode, selectNode } from '~/core/tree/keyChanges';
import { editKeys, toggleKey } from '~/core/tree/keyList';
import { getNodesFromNestedData } from '~/core/tree/nestedData';
import type { TreeNodeState } from '~/core/tree/TreeNodeState';
import { TreeState } from '~/core/tree/TreeState';

import { getNodesFromChildren } from './elementNodes';
import type { TreeActions } from './PureTreeNode';
import type { TreeCheckEvent, TreeExpandEvent, TreeSelectEvent } from './treeEvents';

type Keys = readonly string[];

/** Key lists and flags of the tree: a list that is given is its owner's, the others the tree keeps itself. */
export interface TreeOptions<D = unknown, Data = unknown> extends Partial<TreeStateDescriptor<D>> {
  data?: Data | null;
  /** Gives the nodes under a node, or the root nodes. Without it, `data` is a list whose records hold `children`. */
  getNodes?: TreeNodeSource<D, Data>;
  /** `TreeList.Node` elements, in place of data. */
  children?: ReactNode;
  multipleSelect?: boolean;
  defaultExpandedKeys?: Keys;
  defaultSelectedKeys?: Keys;
  defaultCheckedKeys?: Keys;
  /** Opens the way to the default expanded nodes, too. */
  defaultExpandParent?: boolean;
  onNodeExpand?: (event: TreeExpandEvent<D>) => void;
  onNodeSelect?: (event: TreeSelectEvent<D>) => void;
  onNodeCheck?: (event: TreeCheckEvent<D>) => void;
  /** Loads what is under a node, or the root nodes; the mark on the node stays while a promise runs. Nobody has asked for a `quiet` load. */
  onLoadNodes?: (node?: TreeNodeState<D>, how?: { quiet: boolean }) => unknown;
  /** The list that a store keeps of what is under a node, or of the root nodes. After a pause those under open nodes are loaded anew. */
  getHeld?: (node: TreeNodeState<D> | undefined, data: Data) => object | undefined;
}

const NO_KEYS: Keys = [];

/** A list that its owner may hold. The tree keeps what it proposed, and goes on from there when it is let go. */
function useKeys<D>(
  tree: TreeState<D>,
  field: 'expandedKeys' | 'selectedKeys' | 'checkedKeys' | 'loadingKeys',
  given: Keys | undefined,
  initial: Keys | (() => Keys) = NO_KEYS,
) {
  const [own, setOwn] = useControlledState(given !== undefined, initial);
  const set = useFunc((next: Keys) => {
    setOwn(next);
    // A second change may come before the tree is drawn again.
    if (given === undefined) tree.setupDescriptor({ [field]: next });
  });
  return [given ?? own, set] as const;
}

function withParents<D>(tree: TreeState<D>, keys: Keys) {
  tree.setupDescriptor({ expandedKeys: keys, autoExpandParent: true });
  return editKeys(keys, next => tree.visibleFlatData.forEach(({ parent }) => parent && next.add(parent.key)));
}

function isAllowed<E extends Preventable>(handler: ((event: E) => void) | undefined, event: Omit<E, keyof Preventable>) {
  const offered = assignPreventDefaultEvent(event) as unknown as E;
  handler?.(offered);
  return !offered.defaultPrevented;
}

/** The state of a tree list and what its rows can do; `others` are the properties that are none of its options. */
export function useTree<D, Data, Others extends object>(options: TreeOptions<D, Data> & Others) {
  const {
    data = null,
    getNodes = getNodesFromNestedData,
    children,
    multipleSelect,
    defaultExpandedKeys = NO_KEYS,
    defaultSelectedKeys,
    defaultCheckedKeys,
    defaultExpandParent,
    onNodeExpand,
    onNodeSelect,
    onNodeCheck,
    onLoadNodes,
    getHeld,
    expandedKeys: givenExpandedKeys,
    selectedKeys: givenSelectedKeys,
    checkedKeys: givenCheckedKeys,
    loadingKeys: givenLoadingKeys,
    halfCheckedKeys,
    checkIndependent,
    autoExpandParent,
    selectable,
    checkable,
    disabled,
    filter,
    ...others
  } = options;
  const tree = useMemo(
    () =>
      getNodesFromChildren(undefined, children)
        ? new TreeState<D>(children, getNodesFromChildren as TreeNodeSource<D>)
        : new TreeState<D>(data, getNodes as TreeNodeSource<D>),
    [children, data, getNodes],
  );

  const [expandedKeys, setExpandedKeys] = useKeys(tree, 'expandedKeys', givenExpandedKeys, () =>
    defaultExpandParent ? withParents(tree, defaultExpandedKeys) : defaultExpandedKeys,
  );
  const [selectedKeys, setSelectedKeys] = useKeys(tree, 'selectedKeys', givenSelectedKeys, defaultSelectedKeys);
  const [checkedKeys, setCheckedKeys] = useKeys(tree, 'checkedKeys', givenCheckedKeys, defaultCheckedKeys);
  const [loadingKeys, setLoadingKeys] = useKeys(tree, 'loadingKeys', givenLoadingKeys);
  const [refreshing, setRefreshing] = useState(false);

  const descriptor = tree.setupDescriptor({
    expandedKeys,
    selectedKeys,
    checkedKeys,
    loadingKeys,
    halfCheckedKeys,
    checkIndependent,
    autoExpandParent,
    selectable,
    checkable,
    disabled,
    filter,
  });

  const expand = useFunc((key: string, wanted?: boolean) => {
    const [prev, next] = [tree.expandedKeys, expandNode(tree, key, wanted)];
    const node = tree.getNodeState(key);
    if (!node || next === prev) return;
    const event = { nextExpandedKeys: next, prevExpandedKeys: prev, node, expanded: wanted ?? !node.expanded };
    if (isAllowed(onNodeExpand, event)) setExpandedKeys(next);
  });
  const select = useFunc((key: string, wanted?: boolean, force?: boolean) => {
    const [prev, next] = [tree.selectedKeys, selectNode(tree, key, wanted, { multiple: multipleSelect, force })];
    const node = tree.getNodeState(key);
    if (!node || next === prev) return;
    const event = { nextSelectedKeys: next, prevSelectedKeys: prev, node, selected: wanted ?? !node.selected };
    if (isAllowed(onNodeSelect, event)) setSelectedKeys(next);
  });
  const check = useFunc((key: string, wanted?: boolean, force?: boolean) => {
    const [prev, next] = [tree.checkedKeys, checkNode(tree, key, wanted, { force })];
    const node = tree.getNodeState(key);
    if (!node || next === prev) return;
    const event = { nextCheckedKeys: next, preCheckedKeys: prev, node, checked: wanted ?? !node.checked };
    if (isAllowed(onNodeCheck, event)) setCheckedKeys(next);
  });
  // By the end of a load, new data may have replaced the tree in which it began.
  const markLoading = useFunc((key: string, running: boolean) => setLoadingKeys(toggleKey(tree.descriptor.loadingKeys, key, running)));
  const load = useFunc((key?: string) => {
    const node = key === undefined ? undefined : tree.getNodeState(key);
    if (!onLoadNodes || (key !== undefined && !node)) return false;
    follow(onLoadNodes(node), running => node && markLoading(node.key, running));
    return true;
  });
  useReadAllAnew(() => {
    if (!getHeld || data === null) return [];
    const open = tree.expandedKeys.flatMap(key => tree.getNodeState(key, true) ?? []);
    return [undefined, ...open].map(node => ({
      key: node?.key,
      held: getHeld(node, data),
      read: () => onLoadNodes?.(node, { quiet: true }),
    }));
  });
  const onRefresh = useFunc(() => follow(onLoadNodes?.(), setRefreshing));

  const actions = useMemo<TreeActions>(() => ({ expand, select, check, load }), [expand, select, check, load]);
  return { tree, descriptor, actions, refresh: { refreshing, onRefresh }, canLoad: !!onLoadNodes, others: others as unknown as Others };
}
