import { queryOptions, type FetchQueryOptions } from '@tanstack/react-query';

import { call } from '~/core/api/call';
import type { Endpoint } from '~/core/api/endpoint';

import * as people from './endpoints';
import { isLeafOrg, type SecurityRecord } from './records';

const STALE_TIME = 20 * 60_000;

/** What is below a node shares the first two words of its key, so that both can be dropped together. */
const query =
  <Payload>(row: Endpoint<string, Payload>, kind: string, below?: string) =>
  (no: string) =>
    queryOptions({
      queryKey: below ? [kind, no, below] : [kind, no],
      queryFn: ({ signal }) => call(row, no, { signal }),
      staleTime: STALE_TIME,
    });

export const queryOrg = query(people.getOrg, 'org');
export const queryOrgsOfOrg = query(people.getOrgsOfOrg, 'org', 'orgs');
export const queryDeptsOfOrg = query(people.getDeptsOfOrg, 'org', 'depts');
export const queryDept = query(people.getDept, 'dept');
export const queryDeptsOfDept = query(people.getDeptsOfDept, 'dept', 'depts');
export const queryUsersOfDept = query(people.getUsersOfDept, 'dept', 'users');
export const queryUser = query(people.getUser, 'user');

/** The areas of the app that organisations can let others work for them in. */
export const OrgAgentAppCodes = { PV: 'BM006', PV_STATEMENT: 'BM008' } as const;

export const queryPrincipalOrgs = (appCode: string) =>
  queryOptions({
    queryKey: ['org-agent', 'principalOrgsl', appCode],
    queryFn: ({ signal }) => call(people.getPrincipalOrgs, appCode, { signal }),
  });

/** The queries that together give what is right below a node. */
export function getChildrenQueries(node: SecurityRecord) {
  const queries =
    node.type === 'org'
      ? [...(isLeafOrg(node) ? [] : [queryOrgsOfOrg(node.orgNo)]), queryDeptsOfOrg(node.orgNo)]
      : node.type === 'dept'
        ? [queryDeptsOfDept(node.deptNo), queryUsersOfDept(node.deptNo)]
        : [];
  // Each gives one kind of record, and whoever asks for them all takes any.
  return queries as FetchQueryOptions<SecurityRecord[]>[];
}
