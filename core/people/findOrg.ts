import type { QueryClient } from '@tanstack/react-query';

import { queryOrg, queryOrgsOfOrg } from './queries';
import type { SecurityOrg } from './records';

interface Search {
  rootOrgNo: string;
  predicate: (org: SecurityOrg) => boolean;
  /** What it rejects is left out with everything below. */
  filter?: (org: SecurityOrg) => boolean;
  /** "bfs" looks below an organisation before it looks beside it, whatever the name says; else it goes level by level. */
  mode?: 'bfs' | (string & {});
}

/** The first organisation that passes, from the root down. What the cache lacks is loaded on the way. */
export async function findOrg(client: QueryClient, { rootOrgNo, predicate, filter, mode }: Search) {
  const queue = [await client.ensureQueryData(queryOrg(rootOrgNo))];
  const unexplored: SecurityOrg[] = [];
  // Wrong parents in the records could lead round in a circle.
  const seen = new Set<string>();
  const below = ({ orgNo }: SecurityOrg) => client.ensureQueryData(queryOrgsOfOrg(orgNo));

  while (queue.length || unexplored.length) {
    const org = queue.shift();
    if (!org) queue.push(...(await below(unexplored.shift()!)));
    else if (!seen.has(org.orgNo) && (filter?.(org) ?? true)) {
      seen.add(org.orgNo);
      if (predicate(org)) return org;
      if (mode === 'bfs') queue.unshift(...(await below(org)));
      else unexplored.push(org);
    }
  }
  return undefined;
}
