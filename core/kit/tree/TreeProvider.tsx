import { createContext, use, useMemo, useState, type ReactNode } from 'react';

import { useChangeEffect, useFunc } from '~/core/tools/reactHooks';
import { EmptyDataSource, find, findKey, type TreeDataSource } from '~/core/tree/dataSource';
import { follow } from '~/core/tree/follow';

import { treeReducer, type TreeAction, type TreeRecord, type TreeRootState } from './treeReducer';

type NodeTest<Key, Node> = (node: Node | undefined, key: Key) => boolean;

/** A promise, or what may start one and is told what it works on. */
export type TreeTask<Argument> = PromiseLike<unknown> | ((argument: Argument) => unknown);

export interface TreeContextValue<Key = string, Node = unknown, Extra = unknown> {
  treeName: string;
  rootState: TreeRootState<Key, Node>;
  treeState: TreeRecord<Key, Node>;
  extra: Extra | undefined;
  dispatch: (action: TreeAction<Key, Node>) => void;
  /** Without a flag, each key changes over. */
  select: (keys: Key | readonly Key[], selected?: boolean) => void;
  expand: (keys: Key | readonly Key[], expanded?: boolean) => void;
  /** Marks the tree as busy while a task runs. */
  handle: (task: TreeTask<TreeContextValue<Key, Node, Extra>>, taskKey?: string) => void;
  find: (test: NodeTest<Key, Node>) => Node | undefined;
  findKey: (test: NodeTest<Key, Node>) => Key | undefined;
  selectable: (key: Key) => boolean;
}

export interface TreeProviderProps<Key = string, Node = unknown, Extra = unknown> {
  treeName?: string;
  dataSource?: TreeDataSource<Key, Node>;
  multiSelect?: boolean;
  selectable?: (row: { key: Key; node: Node | undefined; treeState: TreeRecord<Key, Node> }) => boolean;
  /** Anything that all rows need. */
  extra?: Extra;
  onTreeStateChange?: (treeState: TreeRecord<Key, Node>) => void;
  children?: ReactNode;
}

const TreeContext = createContext<TreeContextValue<never> | undefined>(undefined);

/** The tree around; the type arguments are those that its provider was given. */
export function useTreeProvider<Key = string, Node = unknown, Extra = unknown>() {
  const tree = use(TreeContext);
  if (!tree) throw new Error('A tree row or list must be within a TreeProvider');
  return tree as unknown as TreeContextValue<Key, Node, Extra>;
}

export const DEFAULT_TASK = '__default__';

/** Starts a task. What it throws at once leaves no mark, like a failure later. */
export function runTask<Argument>(task: TreeTask<Argument>, argument: Argument, mark: (running: boolean) => void) {
  try {
    follow(typeof task === 'function' ? task(argument) : task, mark);
  } catch {
    // Whoever wrote the task shows its failure.
  }
}

const listOf = <Key,>(keys: Key | readonly Key[]) => (Array.isArray(keys) ? keys : [keys]) as readonly Key[];

/** Keeps what is selected, open and busy in a tree of keys, for the rows and the list inside it. */
export function TreeProvider<Key = string, Node = unknown, Extra = unknown>({
  treeName = 'awesome',
  dataSource = EmptyDataSource as TreeDataSource<Key, Node>,
  multiSelect = false,
  selectable,
  extra,
  onTreeStateChange,
  children,
}: TreeProviderProps<Key, Node, Extra>) {
  const [known, setRootState] = useState<TreeRootState<Key, Node>>({});
  const rootState = treeReducer(known, { type: 'tree/register', meta: { treeName }, payload: { dataSource, multiSelect } });
  if (rootState !== known) setRootState(rootState);
  const treeState = rootState[treeName]!;

  useChangeEffect(() => onTreeStateChange?.(treeState), [treeState]);

  const dispatch = useFunc((action: TreeAction<Key, Node>) => setRootState(state => treeReducer(state, action)));
  const isSelectable = useFunc((key: Key) => selectable?.({ key, node: dataSource.get(key), treeState }) ?? true);
  const select = useFunc((keys: Key | readonly Key[], selected?: boolean) => {
    const allowed = listOf(keys).filter(key => selected !== true || isSelectable(key));
    dispatch({ type: 'tree/select', meta: { treeName }, payload: allowed.map(key => ({ key, selected })) });
  });
  const expand = useFunc((keys: Key | readonly Key[], expanded?: boolean) =>
    dispatch({ type: 'tree/expand', meta: { treeName }, payload: listOf(keys).map(key => ({ key, expanded })) }),
  );
  const value = useMemo(() => {
    const tree: TreeContextValue<Key, Node, Extra> = {
      treeName,
      rootState,
      treeState,
      extra,
      dispatch,
      select,
      expand,
      handle: (task, taskKey = DEFAULT_TASK) =>
        runTask(task, tree, running => dispatch({ type: 'tree/pending', meta: { treeName, taskKey }, payload: running })),
      find: test => find(treeState.dataSource, test),
      findKey: test => findKey(treeState.dataSource, test),
      selectable: isSelectable,
    };
    return tree;
  }, [treeName, rootState, treeState, extra, dispatch, select, expand, isSelectable]);
  return <TreeContext value={value as unknown as TreeContextValue<never>}>{children}</TreeContext>;
}
