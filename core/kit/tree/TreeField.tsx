import { Fragment, useMemo, type ReactNode } from 'react';

import { DEFAULT_TASK, runTask, useTreeProvider, type TreeTask } from './TreeProvider';

/** Acts on the row (a flag alone, or nothing to change it over), or on the keys that come first. */
type RowAction<Key> = (keysOrFlag?: Key | readonly Key[] | boolean, flag?: boolean) => void;

export interface TreeFieldValue<Key = string, Node = unknown, Extra = unknown> {
  identifier: Key;
  nodeChildren: readonly Key[] | undefined;
  node: Node | undefined;
  selected: boolean;
  expanded: boolean;
  /** The tasks running for this node. */
  pendingTask: readonly string[];
  pending: boolean;
  extra: Extra | undefined;
  select: RowAction<Key>;
  expand: RowAction<Key>;
  /** Marks the node as busy while a task runs. */
  handle: (task: TreeTask<TreeFieldValue<Key, Node, Extra>>, taskKey?: string) => void;
}

export interface TreeFieldProps<Key = string, Node = unknown, Extra = unknown> {
  identifier: Key;
  children: (field: TreeFieldValue<Key, Node, Extra>) => ReactNode;
}

const NO_TASKS: readonly string[] = [];

/** One row of a `TreeProvider`. It is drawn again when its own state changes, not that of another row. */
export function TreeField<Key = string, Node = unknown, Extra = unknown>({ identifier, children }: TreeFieldProps<Key, Node, Extra>) {
  const { treeName, treeState, extra, select, expand, dispatch } = useTreeProvider<Key, Node, Extra>();
  const nodeChildren = treeState.dataSource.nextIdentifies(identifier);
  const node = treeState.dataSource.get(identifier);
  const selected = treeState.selected.includes(identifier);
  const expanded = treeState.expanded.includes(identifier);
  const pendingTask = treeState.nodePending.get(identifier) ?? NO_TASKS;

  return useMemo(() => {
    const forRow =
      (act: typeof select): RowAction<Key> =>
      (first, flag) => {
        if (first === undefined) act(identifier, flag);
        else if (typeof first === 'boolean') act(identifier, first);
        else act(first, flag);
      };
    const field: TreeFieldValue<Key, Node, Extra> = {
      identifier,
      nodeChildren,
      node,
      selected,
      expanded,
      pendingTask,
      pending: pendingTask.length > 0,
      extra,
      select: forRow(select),
      expand: forRow(expand),
      handle: (task, taskKey = DEFAULT_TASK) =>
        runTask(task, field, running => dispatch({ type: 'tree/pending', meta: { treeName, identifier, taskKey }, payload: running })),
    };
    // A list uses its rows again: without the key, an arrow would turn from the state of the last node to that of this one.
    return <Fragment key={String(identifier)}>{children(field)}</Fragment>;
  }, [children, identifier, nodeChildren, node, selected, expanded, pendingTask, extra, treeName, select, expand, dispatch]);
}
