import { useCallback, useEffect, useMemo, useRef, useState } from 'react';

import { useCatchUps } from '~/core/device/returns';
import { notifyError } from '~/core/kit/errorNotice';
import { useValueProp } from '~/core/state/useValueProp';
import { useFunc } from '~/core/tools/reactHooks';
import { flattenTree } from '~/core/tree/flattenTree';
import { keySet, toggleKey } from '~/core/tree/keyList';

export interface TreeNodeData<D = unknown> {
  id: string;
  label: string;
  /** It has children, here or still to be loaded. */
  hasChildren?: boolean;
  children?: readonly TreeNodeData<D>[];
  /** It cannot be selected. */
  disabled?: boolean;
  /** The caller's record. */
  data?: D;
}

export interface FlatTreeNode<D = unknown> {
  node: TreeNodeData<D>;
  level: number;
  /** The ids above, from the root down. */
  path: readonly string[];
}

type Ids = readonly string[];

export interface TreeStateOptions<D = unknown> {
  /** "none", "single", or several. */
  selectionMode?: 'none' | 'single' | 'multiple' | (string & {});
  selectedIds?: Ids;
  defaultSelectedIds?: Ids;
  onSelectionChange?: (ids: Ids) => void;
  expandedIds?: Ids;
  defaultExpandedIds?: Ids;
  onExpansionChange?: (ids: Ids) => void;
  /** Gives the children, or nothing when it has put them into the tree's data. */
  onLoadChildren?: (id: string) => LoadedChildren<D> | PromiseLike<LoadedChildren<D>>;
}

type LoadedChildren<D> = readonly TreeNodeData<D>[] | null | undefined | void;

const NO_IDS: Ids = [];

/** Whatever is no list counts as an empty one. */
const useIds = (given: Ids | undefined, initial: Ids = NO_IDS, onChange?: (ids: Ids) => void) =>
  useValueProp(given === undefined || Array.isArray(given) ? given : NO_IDS, initial, onChange);

/** A removal counts as a change, also of an id that was not there. */
const withId = (ids: Ids, id: string, present: boolean) => (present ? toggleKey(ids, id, true) : ids.filter(other => other !== id));

/** What is selected, open and loaded in a tree of `TreeNodeData`. */
export function useTreeState<D = unknown>(options: TreeStateOptions<D>) {
  const { selectionMode, onLoadChildren } = options;
  const [selectedIds, setSelectedIds] = useIds(options.selectedIds, options.defaultSelectedIds, options.onSelectionChange);
  const [expandedIds, setExpandedIds] = useIds(options.expandedIds, options.defaultExpandedIds, options.onExpansionChange);
  const [loadingIds, setLoadingIds] = useState<ReadonlySet<string>>(new Set());
  const [loaded, setLoaded] = useState<ReadonlyMap<string, readonly TreeNodeData<D>[]>>(new Map());
  const loadedIds = useMemo<ReadonlySet<string>>(() => new Set(loaded.keys()), [loaded]);

  const getNodeState = useCallback(
    (id: string) => ({
      expanded: keySet(expandedIds).has(id),
      selected: keySet(selectedIds).has(id),
      loading: loadingIds.has(id),
      loaded: loadedIds.has(id),
    }),
    [expandedIds, selectedIds, loadingIds, loadedIds],
  );
  const setNodeExpanded = useFunc((id: string, expanded: boolean) => setExpandedIds(ids => withId(ids, id, expanded)));
  const setNodeSelected = useFunc((id: string, selected: boolean) => {
    if (selectionMode === 'none') return;
    if (selectionMode === 'single') setSelectedIds(selected ? [id] : []);
    else setSelectedIds(ids => withId(ids, id, selected));
  });
  const toggleNodeExpanded = useFunc((id: string) => setNodeExpanded(id, !getNodeState(id).expanded));

  const updateNodeChildren = useCallback(
    (id: string, children: readonly TreeNodeData<D>[]) => setLoaded(known => new Map(known).set(id, children)),
    [],
  );
  // What is below an open node is read anew after a pause, and below another one when it is opened.
  const catchUps = useCatchUps();
  const [firstCatchUps] = useState(catchUps);
  const readAt = useRef(new Map<string, number>());
  const readChildren = useFunc(async (id: string) => {
    readAt.current.set(id, catchUps);
    const children = await onLoadChildren?.(id);
    if (children) updateNodeChildren(id, children);
  });
  useEffect(() => {
    const isOld = (id: string) => (readAt.current.get(id) ?? firstCatchUps) < catchUps;
    for (const id of expandedIds.filter(isOld)) readChildren(id).catch(() => readAt.current.delete(id));
  }, [expandedIds, catchUps, firstCatchUps, readChildren]);

  const loadChildren = useFunc(async (id: string) => {
    if (!onLoadChildren || loadingIds.has(id) || loadedIds.has(id)) return;
    setLoadingIds(ids => new Set(ids).add(id));
    try {
      await readChildren(id);
    } catch (error) {
      // Open, it would pass for an empty one. It loads when it is opened again.
      setNodeExpanded(id, false);
      notifyError(error);
    } finally {
      setLoadingIds(ids => new Set([...ids].filter(other => other !== id)));
    }
  });

  const flattenNodes = useCallback(
    (roots: readonly TreeNodeData<D>[] | undefined) =>
      flattenTree<TreeNodeData<D>, FlatTreeNode<D>>(
        roots,
        node => (keySet(expandedIds).has(node.id) ? (loaded.get(node.id) ?? node.children) : undefined),
        (node, level, parent) => ({ node, level, path: parent ? [...parent.path, parent.node.id] : NO_IDS }),
      ),
    [expandedIds, loaded],
  );

  return useMemo(
    () => ({
      selectedIds,
      expandedIds,
      loadingIds,
      loadedIds,
      getNodeState,
      setNodeExpanded,
      setNodeSelected,
      toggleNodeExpanded,
      loadChildren,
      updateNodeChildren,
      flattenNodes,
    }),
    [
      selectedIds,
      expandedIds,
      loadingIds,
      loadedIds,
      getNodeState,
      setNodeExpanded,
      setNodeSelected,
      toggleNodeExpanded,
      loadChildren,
      updateNodeChildren,
      flattenNodes,
    ],
  );
}
