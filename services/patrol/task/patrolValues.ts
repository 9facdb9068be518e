import type { OrganizationFieldValue } from '~/core/fields/FieldOrgPicker';
import { escapeForPath } from '~/core/form/values';
import { codePair, entityPair } from '~/core/workflow/pairs';

import type { CheckItem, ErrorDevice, PatrolTaskRecord } from '../records';

interface Conclusion {
  value: string;
  name: string;
}

/** A task as its form holds it. */
export interface PatrolValues extends PatrolTaskRecord {
  xsr?: OrganizationFieldValue;
  qrr?: OrganizationFieldValue;
  shr?: OrganizationFieldValue;
  gdr?: OrganizationFieldValue;
  shjl?: Conclusion;
  gdjl?: Conclusion;
  /** By `markKeyOf`. An item that was set back to normal keeps its texts here. */
  errorDevMap?: Partial<Record<string, ErrorDevice>>;
}

const person = (role: 'xsr' | 'qrr' | 'shr' | 'gdr') => entityPair<PatrolValues>(role, `${role}Id`, `${role}Name`);
const conclusion = (node: 'shjl' | 'gdjl') => codePair<PatrolValues>(node, `${node}Flag`, { yes: '通过', no: '不通过' });

export const distributionPairs = [person('xsr'), person('qrr')];
export const reviewedPairs = [...distributionPairs, person('shr'), person('gdr'), conclusion('shjl'), conclusion('gdjl')];

/** One piece of a field's path, whatever the code: neither a list's position nor cut at a dot. */
export const markKeyOf = ({ code }: CheckItem) => `$${escapeForPath(String(code))}`;

export const withMarks = (task: PatrolValues): PatrolValues => ({
  ...task,
  errorDevMap: Object.fromEntries((task.errorDevList ?? []).map(entry => [markKeyOf(entry), { ...entry, isBroken: true }])),
});

export const withoutMarks = ({ errorDevMap, ...task }: PatrolValues): PatrolValues =>
  errorDevMap ? { ...task, errorDevList: Object.values(errorDevMap).flatMap(entry => (entry?.isBroken ? [entry] : [])) } : task;

/** A saved task as the service holds it. */
export function heldAs(task: PatrolValues): PatrolValues {
  const sent = withoutMarks(task);
  return { ...sent, errorDevList: sent.errorDevList?.map(({ isBroken: _, ...entry }) => entry) };
}
