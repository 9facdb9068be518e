import { skipToken, useQuery } from '@tanstack/react-query';
import { useMemo } from 'react';

import { withSkip } from '~/core/query/queryClient';
import { queryAuthorityInfo } from '~/core/session/queries';
import { useSession } from '~/core/session/Session';

import { queryOrg } from './queries';
import { isLeafOrg } from './records';

/** Something that only some users may open. */
export interface Restricted {
  /** The path of a page on the provider's web platform, compared as exact text. */
  permission?: string;
  /** Switched off for everybody. */
  unavailable?: boolean;
}

const queryOwnAuthority = withSkip(queryAuthorityInfo);

/** What the user may open of the new screens. Until that is known the checks give no answer, which is no permission. */
export function useAuthority() {
  const session = useSession();
  const { data, isLoading, error, refetch } = useQuery(queryOwnAuthority(session?.userId ?? skipToken));
  return useMemo(() => {
    const hasPermission = (wanted?: string | Restricted) => {
      const path = typeof wanted === 'object' ? wanted.permission : wanted;
      return path ? data?.has(path) : true;
    };
    const isAvailable = (entry: Restricted) => !entry.unavailable && hasPermission(entry);
    return { data, isLoading, error, refetch, hasPermission, isAvailable };
  }, [data, isLoading, error, refetch]);
}

const queryOwnOrg = withSkip(queryOrg);

/** "B" for somebody of a customer, "A" for all others; nothing until it is known. */
export function useAccountType() {
  const { data: org } = useQuery(queryOwnOrg(useSession()?.orgNo ?? skipToken));
  return org && (isLeafOrg(org) ? 'B' : 'A');
}
