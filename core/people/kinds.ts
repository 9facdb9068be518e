import type { Endpoint } from '~/core/api/endpoint';

import * as legacy from './legacyEndpoints';
import type { OrganizationRecord } from './records';

interface Kind {
  /** The first letter of the legacy keys, such as "U_KV0001". */
  letter: OrganizationLetter;
  /** As the values of form fields name it. */
  fieldType: 'ORG' | 'DEPT' | 'USER';
  /** The record's fields with its number and its name, and the one that tells the kind. */
  no: string;
  name: string;
  mark: string;
  /** The legacy calls for the record, for what is right below it, and for names that hold a word. */
  get: Endpoint<string, OrganizationRecord>;
  below: Endpoint<string, OrganizationRecord[]>[];
  search: Endpoint<string, legacy.OrganizationSearchResult[]>;
}

export const OrganizationType2 = { org: 'O', dept: 'D', user: 'U' } as const;
export type OrganizationLetter = 'O' | 'D' | 'U';

/** What the tree of people is made of, from the top down. The new screens' records carry the name of their kind as `type`. */
export const kinds = {
  org: {
    letter: 'O',
    fieldType: 'ORG',
    no: 'orgNo',
    name: 'orgName',
    mark: 'orgType',
    get: legacy.getOrg,
    below: [legacy.getOrgsByParent, legacy.getDeptsByParent],
    search: legacy.searchOrg,
  },
  dept: {
    letter: 'D',
    fieldType: 'DEPT',
    no: 'deptNo',
    name: 'deptName',
    mark: 'deptType',
    get: legacy.getDept,
    below: [legacy.getDeptsByParent, legacy.getUsersByDept],
    search: legacy.searchDept,
  },
  user: {
    letter: 'U',
    fieldType: 'USER',
    no: 'userNo',
    name: 'userName',
    mark: 'userId',
    get: legacy.getUserByNo,
    below: [],
    search: legacy.searchUser,
  },
} as const satisfies Record<string, Kind>;

export const kindList: readonly Kind[] = Object.values(kinds);

export const kindOf = (letter: unknown) => kindList.find(kind => kind.letter === letter);

/** How deep a kind stands in the tree: 0, 1 or 2. */
export function getOrganizationTypeIndex(letter: string) {
  const index = kindList.findIndex(kind => kind.letter === letter);
  return index < 0 ? undefined : index;
}
