/*
 * Keeps the records of several trees under their names and answers each action with the next
 * state. `treeReducer` finds or creates the record, `changeTree` works out its change, and
 * `withChange` keeps the old object when no field differs. That identity is essential:
 * `TreeProvider` registers on every render and sets its state whenever the answer is another
 * object, so needless copies would make it render without end.
 */
import type { TreeDataSource } from '~/core/tree/dataSource';
import { toggleKey } from '~/core/tree/keyList';

/** What is kept of one tree. Tasks are known by a text each. */
export interface TreeRecord<Key = string, Node = unknown> {
  readonly selected: readonly Key[];
  readonly expanded: readonly Key[];
  readonly dataSource: TreeDataSource<Key, Node>;
  readonly multiSelect: boolean;
  /**
   * Tasks by node; `pending` holds those of the tree as a whole. A node whose tasks have ended
   * keeps an empty list.
   */
  readonly nodePending: ReadonlyMap<Key, readonly string[]>;
  readonly pending?: readonly string[];
}

export type TreeRootState<Key = string, Node = unknown> = { readonly [treeName: string]: TreeRecord<Key, Node> };

export type TreeAction<Key = string, Node = unknown> =
  | { type: 'tree/register'; meta: { treeName: string }; payload: { dataSource: TreeDataSource<Key, Node>; multiSelect: boolean } }
  | { type: 'tree/select'; meta: { treeName: string }; payload: readonly { key: Key; selected?: boolean }[] }
  | { type: 'tree/expand'; meta: { treeName: string }; payload: readonly { key: Key; expanded?: boolean }[] }
  | { type: 'tree/pending'; meta: { treeName: string; identifier?: Key; taskKey: string }; payload: boolean };

const NO_TASKS: readonly string[] = [];

/** The record with the change; the same record when it says nothing new. */
function withChange<R extends object>(record: R, change: Partial<R>): R {
  // Compares by identity, so an equal but newly built list counts as a change.
  const isNew = (Object.keys(change) as (keyof R)[]).some(field => record[field] !== change[field]);
  return isNew ? { ...record, ...change } : record;
}

function register<Key, Node>(
  { selected, ...kept }: TreeRecord<Key, Node>,
  { dataSource, multiSelect }: { dataSource: TreeDataSource<Key, Node>; multiSelect: boolean },
) {
  // From a, b, c single selection keeps c. A list of none or one is passed on itself, not copied.
  return { ...kept, dataSource, multiSelect, selected: multiSelect || selected.length < 2 ? selected : selected.slice(-1) };
}

function changeTree<Key, Node>(tree: TreeRecord<Key, Node>, action: TreeAction<Key, Node>): TreeRecord<Key, Node> {
  switch (action.type) {
    case 'tree/register':
      return withChange(tree, register(tree, action.payload));
    case 'tree/select':
      return withChange(tree, {
        selected: action.payload.reduce((keys, { key, selected }) => toggleKey(keys, key, selected, tree.multiSelect), tree.selected),
      });
    case 'tree/expand':
      return withChange(tree, {
        expanded: action.payload.reduce((keys, { key, expanded }) => toggleKey(keys, key, expanded), tree.expanded),
      });
    case 'tree/pending': {
      const { identifier, taskKey } = action.meta;
      const last = (identifier === undefined ? tree.pending : tree.nodePending.get(identifier)) ?? NO_TASKS;
      const tasks = toggleKey(last, taskKey, action.payload);
      if (tasks === last) return tree;
      // The map is copied because the earlier state must stay as it was.
      return identifier === undefined
        ? { ...tree, pending: tasks }
        : { ...tree, nodePending: new Map(tree.nodePending).set(identifier, tasks) };
    }
    default:
      return tree;
  }
}

/** Answers the very same state when nothing changed. */
export function treeReducer<Key, Node>(
  state: TreeRootState<Key, Node>,
  action: TreeAction<Key, Node> | { type: string; meta?: undefined },
): TreeRootState<Key, Node> {
  if (!action.meta) return state;
  const { treeName } = action.meta;
  // Only registering creates a record; other actions for an unknown name leave the state alone.
  const isNew = action.type === 'tree/register' && !state[treeName];
  const tree = isNew ? { selected: [], expanded: [], nodePending: new Map<Key, readonly string[]>(), ...action.payload } : state[treeName];
  return tree ? withChange(state, { [treeName]: changeTree(tree, action) }) : state;
}
