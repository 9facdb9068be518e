import { flattenTree } from './flattenTree';
import { iterateTreeData } from './iterateTreeData';
import { matchTree } from './matchTree';
import { pinyinMatch, type MatchRange } from './pinyinMatch';

/** A tree of keys with a record for each; the children of a node may still be unknown. */
export interface TreeDataSource<Key = string, Node = unknown> {
  /** The keys under `key`, or the root keys. */
  nextIdentifies(key?: Key): readonly Key[] | undefined;
  get(key: Key): Node | undefined;
}

export const EmptyDataSource: TreeDataSource<never, never> = { nextIdentifies: () => undefined, get: () => undefined };

type Table<Key extends string | number, Node> = { readonly [K in Key]?: Node };

/** A tree over a table whose records list their children's keys. */
export class GeneralDataSource<Key extends string | number, Node extends { children?: readonly Key[] }> implements TreeDataSource<
  Key,
  Node
> {
  private constructor(
    private readonly table: Table<Key, Node>,
    private readonly index: readonly Key[],
  ) {}

  static of<Key extends string | number, Node extends { children?: readonly Key[] }>(table: Table<Key, Node>, index: readonly Key[]) {
    return new GeneralDataSource(table, index);
  }

  nextIdentifies(key?: Key) {
    return key === undefined ? this.index : this.get(key)?.children;
  }
  get(key: Key): Node | undefined {
    return this.table[key];
  }
}

/** Asks a source once for each key, so that rows see the same list and record each time. */
export function cacheDataSource<Key, Node>(source: TreeDataSource<Key, Node>): TreeDataSource<Key, Node> {
  const remember = <K, Answer>(ask: (key: K) => Answer) => {
    const known = new Map<K, Answer>();
    return (key: K) => {
      if (!known.has(key)) known.set(key, ask(key));
      return known.get(key) as Answer;
    };
  };
  return {
    nextIdentifies: remember((key?: Key) => source.nextIdentifies(key)),
    get: remember((key: Key) => source.get(key)),
  };
}

interface Named {
  name?: string;
  pinyin?: readonly (readonly string[])[];
}

/** Where a text stands in a name, written out or else in pinyin. */
export function matchName({ name = '', pinyin = [] }: Named, text: string): MatchRange | undefined {
  const at = text ? name.indexOf(text) : -1;
  return at < 0 ? pinyinMatch(pinyin, text) : [at, at + text.length - 1];
}

/** The branches of a source that lead to a name with `text` in it, written out or in pinyin. */
export class MatchedDataSource<Key, Node extends Named> implements TreeDataSource<Key, Node & { matched?: MatchRange }> {
  private readonly found: TreeDataSource<Key, Node & { matched?: MatchRange }>;

  constructor(source: TreeDataSource<Key, Node>, text: string) {
    interface Row {
      key: Key;
      parent?: Row;
      matched?: MatchRange;
    }
    // A service may put a node below itself.
    const below = (key?: Key) => source.nextIdentifies(key)?.filter(child => child !== key);
    const rows = flattenTree<Key, Row>(below(), below, (key, _level, parent) => ({
      key,
      parent,
      matched: matchName(source.get(key) ?? {}, text),
    }));
    const matched = new Map(rows.map(row => [row.key, row.matched]));
    const { paths } = matchTree<Key, Row>(rows, row => !!row.matched);
    this.found = cacheDataSource({
      nextIdentifies: key => below(key)?.filter(child => paths.has(child)),
      get: key => {
        const node = source.get(key);
        return node && { ...node, matched: matched.get(key) };
      },
    });
  }

  nextIdentifies(key?: Key) {
    return this.found.nextIdentifies(key);
  }
  get(key: Key) {
    return this.found.get(key);
  }
}

/** The key of the first node, from top to bottom, that passes `test`. */
export function findKey<Key, Node>(source: TreeDataSource<Key, Node>, test: (node: Node | undefined, key: Key) => boolean) {
  const keys = iterateTreeData<Key>({ getRoots: () => source.nextIdentifies(), getChildren: key => source.nextIdentifies(key) });
  for (const [key] of keys) if (test(source.get(key), key)) return key;
  return undefined;
}

export function find<Key, Node>(source: TreeDataSource<Key, Node>, test: (node: Node | undefined, key: Key) => boolean) {
  const key = findKey(source, test);
  return key === undefined ? undefined : source.get(key);
}
