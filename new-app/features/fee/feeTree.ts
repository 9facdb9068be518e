import type { TreeNodeData } from '~/core/ui/tree/useTreeState';

import type { ChargeCustomer } from './endpoints';
import type { FeeAnalysis, FeeOrg, FeeSelection } from './FeeAnalysis';
import { baysOf } from './selection';

export interface FeeTreeNodeData {
  level: 'org' | 'customer' | 'point' | 'bay';
  /** What a press on it chooses. */
  selection?: FeeSelection;
}

export type FeeTreeNode = TreeNodeData<FeeTreeNodeData>;

const idsOf = ({ org, customer, point, bay }: FeeSelection) => [org.orgNo, customer.id, point?.id, bay?.id].filter(id => id !== undefined);

// As JSON, since an id may hold any sign that could part them.
const keyOf = (ids: readonly string[]) => JSON.stringify(ids);

export const orgKey = ({ orgNo }: FeeOrg) => keyOf([orgNo]);

export const selectionKey = (selection: FeeSelection) => keyOf(idsOf(selection));

/** The nodes that are open at first: the way to the selected point, and the point itself. */
export const keysAround = (selection: FeeSelection) =>
  (selection.point ? [1, 2, 3] : [1]).map(depth => keyOf(idsOf(selection).slice(0, depth)));

function nodeOf(level: FeeTreeNodeData['level'], label: string, selection: FeeSelection, children: FeeTreeNode[] = []): FeeTreeNode {
  return { id: selectionKey(selection), label, data: { level, selection }, children };
}

/** An organisation with all below it. Without `customers`, or with none, opening it asks for them. */
export function buildOrgNode(analysis: FeeAnalysis, org: FeeOrg, customers: readonly ChargeCustomer[] = []): FeeTreeNode {
  const children = customers.map(customer => {
    const points = (customer.assetList ?? []).map(point => {
      const bays = baysOf(point, analysis.splitBy).map(bay => nodeOf('bay', bay.bayName, { org, customer, point, bay }));
      return nodeOf('point', point.meteringPoint, { org, customer, point }, bays);
    });
    return { ...nodeOf('customer', customer.customerId, { org, customer }, points), disabled: analysis.accountWithoutPoint !== 'analyse' };
  });
  return {
    id: orgKey(org),
    label: org.orgName,
    data: { level: 'org' },
    disabled: true,
    hasChildren: true,
    children: children.length ? children : undefined,
  };
}
