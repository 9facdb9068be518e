import type { QueryClient } from '@tanstack/react-query';

import type { TreeNodeData } from '~/core/ui/tree/useTreeState';

import { kinds } from './kinds';
import { getNodeKey, parseNodeKey } from './nodeKey';
import { getChildrenQueries } from './queries';
import { isLeafOrg, type SecurityRecord } from './records';

export interface OrgTreeEntry {
  key: string;
  data: SecurityRecord;
  parentKey?: string;
  /** Absent until they are loaded. */
  childKeys?: readonly string[];
}

export type OrgTable = ReadonlyMap<string, OrgTreeEntry>;

/** The deepest kind that is shown. */
export type OrgTreeMode = 'org' | 'dept' | 'user';
export type OrgTreeFilter = (record: SecurityRecord, ancestors: readonly SecurityRecord[]) => boolean;

/** An organisation's list of departments also names those further down. */
const isRightBelow = (parent: SecurityRecord) => (record: SecurityRecord) =>
  parent.type !== 'org' || record.type !== 'dept' || record.parentNo === parent.orgNo;

/** Keeps the order of those with the same number. */
export const sortOrgHierarchy = <T extends object>(records: readonly T[]) => {
  const orderOf = (record: T) => ('orderNo' in record ? Number(record.orderNo) : 0);
  return [...records].sort((one, other) => orderOf(one) - orderOf(other));
};

/** What is right below a node, loaded unless the cache holds it. */
export async function fetchChildren(client: QueryClient, parent: SecurityRecord): Promise<SecurityRecord[]> {
  const lists = await Promise.all(getChildrenQueries(parent).map(query => client.fetchQuery(query)));
  return lists.flatMap(sortOrgHierarchy).filter(isRightBelow(parent));
}

/** The table with a node's children, whose own children stay known. */
export function withChildren(table: OrgTable, parentKey: string, children: readonly SecurityRecord[]): OrgTable {
  const parent = table.get(parentKey);
  if (!parent) return table;
  const next = new Map(table);
  const childKeys = children.map(data => {
    const key = getNodeKey(data);
    next.set(key, { ...next.get(key), key, data, parentKey });
    return key;
  });
  return next.set(parentKey, { ...next.get(parentKey)!, childKeys });
}

/** The nodes from a root down, as far as the cache knows them. */
export function initializeFlatTableFromCache(client: QueryClient, root: SecurityRecord): OrgTable {
  let table: OrgTable = new Map([[getNodeKey(root), { key: getNodeKey(root), data: root }]]);
  // It grows while the loop goes through it, and holds each node once.
  const records = new Map([[getNodeKey(root), root]]);
  for (const [key, record] of records) {
    const queries = getChildrenQueries(record);
    const lists = queries.flatMap(({ queryKey }) => {
      const list = client.getQueryData<SecurityRecord[]>(queryKey);
      return list ? [list] : [];
    });
    if (!queries.length || lists.length < queries.length) continue;
    const children = lists.flat().filter(isRightBelow(record));
    table = withChildren(table, key, children);
    for (const child of children) if (!records.has(getNodeKey(child))) records.set(getNodeKey(child), child);
  }
  return table;
}

/** The records above a node, from the root down. */
export function getAncestors(table: OrgTable, { key, parentKey }: OrgTreeEntry): SecurityRecord[] {
  const above = new Map<string, SecurityRecord>();
  for (let at = parentKey; at && at !== key && !above.has(at); at = table.get(at)?.parentKey) {
    const entry = table.get(at);
    if (!entry) break;
    above.set(at, entry.data);
  }
  return [...above.values()].reverse();
}

const order: readonly string[] = Object.keys(kinds);
const isShown = (key: string, mode: OrgTreeMode) => {
  const [kind] = parseNodeKey(key) ?? [];
  return !!kind && order.indexOf(kind) <= order.indexOf(mode);
};

/** A node as the tree list takes it, with all below it; nothing when the filter rejects it. */
export function buildTreeNode(
  table: OrgTable,
  key: string,
  { mode = 'user', filter }: { mode?: OrgTreeMode; filter?: OrgTreeFilter },
  path: readonly OrgTreeEntry[] = [],
): TreeNodeData<SecurityRecord> | undefined {
  const entry = table.get(key);
  if (
    !entry ||
    path.includes(entry) ||
    !(
      filter?.(
        entry.data,
        path.map(({ data }) => data),
      ) ?? true
    )
  )
    return undefined;
  const { data, childKeys } = entry;
  const children = childKeys?.flatMap(
    child => (isShown(child, mode) && buildTreeNode(table, child, { mode, filter }, [...path, entry])) || [],
  );
  const isLeaf = data.type === 'user' || (mode === 'org' && data.type === 'org' && isLeafOrg(data)) || children?.length === 0;
  return { id: key, label: (data as unknown as Record<string, string>)[kinds[data.type].name] ?? '', hasChildren: !isLeaf, children, data };
}
