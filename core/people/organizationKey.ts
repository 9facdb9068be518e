import { kindList, kindOf, kinds, type OrganizationLetter } from './kinds';
import type { DeptInfo, OrganizationRecord, OrgInfo, UserInfo } from './records';

/** A record as the legacy store keeps it. */
export type OrganizationNode = OrganizationRecord & {
  type: OrganizationLetter;
  key: string;
  /** The key of the node under which this one was loaded. */
  parent?: string;
  /** Their keys, once they were loaded. */
  children?: readonly string[];
};

const fieldOf = (record: object, name: string) => (record as Record<string, unknown>)[name];
const holds = (record: object, field: string) => typeof fieldOf(record, field) === 'string';

export const isOrg = <T extends object>(record: T): record is T & OrgInfo => holds(record, kinds.org.mark);
export const isDept = <T extends object>(record: T): record is T & DeptInfo => holds(record, kinds.dept.mark);
export const isUser = <T extends object>(record: T): record is T & UserInfo => holds(record, kinds.user.mark);

/** By the marks alone: a user's record also names a department and an organisation. */
const recognise = (record: object) => kindList.findLast(({ mark }) => holds(record, mark)) ?? kinds.org;

export const getOrganizationType = (record: object) =>
  (fieldOf(record, 'type') as OrganizationLetter | undefined) ?? recognise(record).letter;

export const getOrganizationName = (record: object) => fieldOf(record, recognise(record).name) as string;

/** The key of a record, or of a number whose kind is given. */
export function getOrganizationKey(source: string | object, type?: string) {
  const letter = type ?? (typeof source === 'string' ? undefined : getOrganizationType(source));
  const no = typeof source === 'string' ? source : fieldOf(source, kindOf(letter)?.no ?? '');
  if (!letter || !no) throw new Error(`Invalid params of source:${String(source)} type:${type}`);
  return `${letter}_${no}`;
}

/** What a form holds of a node. One that could not be loaded tells no more. */
export function identityOf(node: OrganizationNode) {
  const { no, name } = kindOf(node.type) ?? kinds.org;
  return { id: String(fieldOf(node, no) ?? ''), name: String(fieldOf(node, name) ?? '') };
}

/** The kind's letter and the number, which may hold underscores itself. */
export const parseOrganizationKey = (key: string) => [key.charAt(0), key.slice(2)] as const;

export function formatOrganizationNode<T extends OrganizationRecord>(record: T, type = getOrganizationType(record)) {
  const node = { ...record, type };
  return { ...node, key: getOrganizationKey(node) };
}
