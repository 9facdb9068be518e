import { skipToken, useQuery } from '@tanstack/react-query';

import { withSkip } from '~/core/query/queryClient';

import { queryOrg } from './queries';

const queryGivenOrg = withSkip(queryOrg);

/** The record of an organisation, and the function that loads it again. While it loads or has failed there is none, and nothing is shown. */
export function useOrgInfo(orgNo: string | undefined) {
  const { data, refetch } = useQuery(queryGivenOrg(orgNo || skipToken));
  return [data, refetch] as const;
}
