import { isLater } from './follow';

type Items<T> = readonly T[] | null | undefined;
type Later<T> = T | PromiseLike<T>;

/** Any tree: its roots, and what lies under one of its items. */
export interface TreeDataAccessor<T> {
  getRoots: () => Items<T>;
  getChildren: (item: T) => Items<T>;
}

export interface AsyncTreeDataAccessor<T> {
  getRoots: () => Later<Items<T>>;
  getChildren: (item: T) => Later<Items<T>>;
}

/** An item, the items from its root down to it, and the place of each of them among its siblings. */
export type TreeVisit<T> = readonly [item: T, path: readonly T[], indexes: readonly number[]];

/** `false` skips an item with all below it, "none-children" only what is below; any other answer goes on. */
export type TreeFilter<T> = (...visit: TreeVisit<T>) => unknown;

export interface TreeWalk<T> {
  /** "bfs" goes level by level; else an item's children come right after it. */
  mode?: string;
  filter?: TreeFilter<T>;
}

/** Hands out the visits, and between them the promises whose outcome it must be told to go on. */
function* walk<T>(
  data: AsyncTreeDataAccessor<T>,
  how: TreeFilter<T> | TreeWalk<T> | string = {},
): Generator<TreeVisit<T> | PromiseLike<unknown>, void, unknown> {
  const { mode, filter }: TreeWalk<T> = typeof how === 'function' ? { filter: how } : typeof how === 'string' ? { mode: how } : how;
  const byLevel = mode === 'bfs';
  const roots = data.getRoots();
  const groups = [siblings((isLater(roots) ? yield roots : roots) as Items<T>)];

  // The first group not yet done, or the last one.
  for (let done = 0, group; (group = byLevel ? groups[done] : groups.at(-1));) {
    const index = group.next++;
    if (index >= group.items.length) {
      if (byLevel) done++;
      else groups.pop();
      continue;
    }
    const item = group.items[index] as T;
    const path = [...group.path, item];
    const indexes = [...group.indexes, index];

    const said = filter?.(item, path, indexes);
    const answer = isLater(said) ? yield said : said;
    if (answer === false) continue;
    yield [item, path, indexes];
    if (answer === 'none-children') continue;

    const below = data.getChildren(item);
    groups.push(siblings((isLater(below) ? yield below : below) as Items<T>, path, indexes));
  }
}

const siblings = <T>(items: Items<T>, path: readonly T[] = [], indexes: readonly number[] = []) => ({
  items: items ?? [],
  path,
  indexes,
  next: 0,
});

/** Visits a tree item by item; what lies below one is asked for only when its visitor wants more. */
export const iterateTreeData = <T>(data: TreeDataAccessor<T>, how?: TreeFilter<T> | TreeWalk<T> | string) =>
  walk(data, how) as Generator<TreeVisit<T>, void>;

/** The same for a tree, or a filter, that answers with promises. */
export async function* asyncIterateTreeData<T>(
  data: AsyncTreeDataAccessor<T>,
  how?: TreeFilter<T> | TreeWalk<T> | string,
): AsyncGenerator<TreeVisit<T>, void> {
  const steps = walk(data, how);
  for (let step = steps.next(); !step.done;) {
    if (isLater(step.value)) {
      step = steps.next(await step.value);
    } else {
      yield step.value;
      step = steps.next();
    }
  }
}

/** One filter of several: the first refusal counts, else the first that keeps children out. */
export function composeFilter<T>(...filters: readonly TreeFilter<T>[]): TreeFilter<T> {
  if (filters.length === 1) return filters[0]!;
  return (...visit) => {
    let answer: true | 'none-children' = true;
    for (const filter of filters) {
      const one = filter(...visit);
      if (one === false) return false;
      if (one === 'none-children') answer = one;
    }
    return answer;
  };
}
