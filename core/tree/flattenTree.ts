type Items<T> = readonly T[] | null | undefined;

/** The rows of a tree from top to bottom. `children` gives what shows under an item: nothing for a closed one. */
export function flattenTree<T, Row>(
  roots: Items<T>,
  children: (item: T) => Items<T>,
  rowOf: (item: T, level: number, parent: Row | undefined) => Row,
) {
  const rows: Row[] = [];
  const outer: { items: readonly T[]; next: number; parent: Row | undefined }[] = [];
  let group: (typeof outer)[number] | undefined = { items: roots ?? [], next: 0, parent: undefined };
  while (group) {
    if (group.next === group.items.length) {
      group = outer.pop();
      continue;
    }
    const item = group.items[group.next++]!;
    const row = rowOf(item, outer.length, group.parent);
    rows.push(row);
    const items = children(item);
    if (items?.length) {
      outer.push(group);
      group = { items, next: 0, parent: row };
    }
  }
  return rows;
}
