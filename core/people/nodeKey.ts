import { kinds } from './kinds';
import type { SecurityRecord } from './records';

type NodeKind = SecurityRecord['type'];

const isKind = (word: string): word is NodeKind => Object.hasOwn(kinds, word);

export const getNodeID = (record: SecurityRecord) =>
  isKind(record.type) ? (record as unknown as Record<string, string>)[kinds[record.type].no] : undefined;

/** The key by which trees of the new screens know a node, such as "user_KV0001". */
export function getNodeKey(node: SecurityRecord | readonly [kind: NodeKind, id: string]): string;
export function getNodeKey(kind: NodeKind, id: string): string;
export function getNodeKey(node: SecurityRecord | readonly [string, string] | string, id?: string) {
  if (typeof node === 'string') return `${node}_${id}`;
  return 'type' in node ? `${node.type}_${getNodeID(node)}` : node.join('_');
}

/** The kind and the id, which may hold underscores itself. */
export function parseNodeKey(key: string): [kind: NodeKind, id?: string] | undefined {
  const [kind = '', ...rest] = key.split('_');
  if (!isKind(kind)) return undefined;
  return rest.length ? [kind, rest.join('_')] : [kind];
}
