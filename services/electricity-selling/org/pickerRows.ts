import { getNodeKey, nodesOf, type OrgTree } from '../state/orgTree';
import type { OrgSelectParams } from './useOrgSelect';

export interface PickerRow {
  key: string;
  name: string;
  isLeaf: boolean;
  selectable: boolean;
  children: PickerRow[];
}

type Scope = Pick<OrgSelectParams, 'node' | 'selectableType'>;

function topKeys(tree: OrgTree, { node, selectableType }: Scope) {
  if (node) return tree.table[getNodeKey(node)]?.children ?? [];
  const [only, ...others] = nodesOf(tree, tree.index);
  // A single root that can't be chosen would only cost a tap.
  return only && !others.length && selectableType && only.type !== selectableType ? only.children : tree.index;
}

/** The tree over its real children. A node has one row, where it is met first. */
export function pickerRows(tree: OrgTree, scope: Scope): PickerRow[] {
  const met = new Set<string>();
  const rowsOf = (keys: readonly string[]): PickerRow[] =>
    nodesOf(tree, keys).flatMap(({ key, name, type, children: below }) => {
      if (met.has(key)) return [];
      met.add(key);
      const children = rowsOf(below);
      const selectable = !scope.selectableType || type === scope.selectableType;
      return { key, name: name || '【未命名】', isLeaf: !children.length, selectable, children };
    });
  return rowsOf(topKeys(tree, scope));
}
