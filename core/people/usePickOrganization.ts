import { useCallback } from 'react';

import { usePicker } from '~/core/pick/pickerAnswer';
import type { TreeNodeDescriptor } from '~/core/tree/descriptor';
import type { TreeNodeState } from '~/core/tree/TreeNodeState';
import type { TreeState } from '~/core/tree/TreeState';

import type { OrganizationLetter } from './kinds';
import { isDept, isOrg, isUser, type OrganizationNode } from './organizationKey';
import { OrgType, type OrgInfo } from './records';

/** Names a node by its number; its kind follows from the number that there is, unless given. */
export interface OrganizationDescriptor {
  type?: OrganizationLetter;
  orgNo?: string;
  deptNo?: string;
  userNo?: string;
  [field: string]: unknown;
}

type Row = TreeNodeDescriptor<OrganizationNode>;
type RowState = TreeNodeState<OrganizationNode>;

/** Keeps a row (true), replaces it, or leaves it out. */
export type TransformRow = (row: Row, parent?: RowState) => Row | boolean | null | undefined;

export interface PickOrganizationOptions {
  title?: string;
  /** The signed-in user's organisation unless given. */
  root?: OrganizationDescriptor;
  /** The deepest kind that is shown: users unless given. */
  availableType?: OrganizationLetter;
  /** One kind, several, or a test; any node unless given. */
  pickable?: OrganizationLetter | readonly OrganizationLetter[] | ((node: RowState) => boolean);
  multiple?: boolean;
  /** Keys such as "U_KV0001", or records. Of several, a record that can't be loaded comes back as it was given. */
  defaultPickedKeys?: readonly (string | OrganizationDescriptor)[];
  /** Whatever turns out to have nothing below it loses its arrow. */
  leafIfNoChildren?: boolean;
  transform?: TransformRow;
  sort?: (one: Row, other: Row) => number;
  /** Whether a search starts out hiding the rest of the tree; true unless given. */
  defaultFilterSearchResult?: boolean;
  /** Runs before the tree shows; the options it gives win. */
  initializer?: () => unknown;
}

/** What was picked, in the order of picking. */
export class PickOrganizationPickedResult {
  readonly type = 'Picked';

  constructor(
    readonly nodes: readonly OrganizationNode[],
    private readonly tree: () => TreeState<OrganizationNode> | undefined,
  ) {}

  /** The picker's tree, to be read before the picker has closed. */
  get state() {
    return this.tree();
  }
  get users() {
    return this.nodes.filter(isUser);
  }
  get depts() {
    return this.nodes.filter(isDept);
  }
  get orgs() {
    return this.nodes.filter(isOrg);
  }
  get user() {
    return this.users[0];
  }
  get dept() {
    return this.depts[0];
  }
  get org() {
    return this.orgs[0];
  }
}

/** Lets the user pick organisations, departments or people on a screen of its own. */
export const usePickOrganization = () => usePicker<PickOrganizationPickedResult, PickOrganizationOptions>('PickOrganization');

export interface PickOrgOptions extends PickOrganizationOptions {
  onPicked?: (orgs: (OrganizationNode & OrgInfo)[], state: PickOrganizationPickedResult['state']) => void;
}

/** The same for organisations alone. Customers have none below them. */
export function usePickOrg() {
  const pick = usePickOrganization();
  return useCallback(
    ({ onPicked, transform, ...options }: PickOrgOptions = {}) =>
      pick({
        leafIfNoChildren: true,
        ...options,
        availableType: 'O',
        transform: (row, parent) => {
          const shown = row.data && isOrg(row.data) && row.data.orgType === OrgType.consumer ? { ...row, isLeaf: true } : row;
          const kept = transform ? transform(shown, parent) : true;
          return kept === true ? shown : kept;
        },
        onPicked: ({ orgs, state }) => onPicked?.(orgs, state),
      }),
    [pick],
  );
}
