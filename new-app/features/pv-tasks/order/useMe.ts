import { skipToken, useQuery } from '@tanstack/react-query';
import { useMemo } from 'react';

import { queryUser } from '~/core/people/queries';
import { withSkip } from '~/core/query/queryClient';
import { useSession } from '~/core/session/Session';

import type { Me } from './OrderKind';

/** The signed-in user, and whether the name is still on its way. */
export function useMe() {
  const userNo = useSession()?.userNo;
  const { data, isLoading, isFetched } = useQuery(withSkip(queryUser)(userNo ?? skipToken));
  const userName = data?.userName;
  return [useMemo((): Me => ({ userNo, userName }), [userNo, userName]), isLoading && !isFetched] as const;
}
