import { queryOptions, skipToken, useQuery } from '@tanstack/react-query';
import { z } from 'zod';

import { call } from '~/core/api/call';
import { endpoint } from '~/core/api/endpoint';
import { entity } from '~/core/api/takes';
import { withSkip } from '~/core/query/queryClient';
import { createQueryStorage } from '~/core/query/storedQuery';

import { useSession } from './Session';

export const ExperimentalFeatures = {
  /** The new generation's home in place of the legacy tabs. */
  NewApp: 'DNP',
  /** The new alarm screens and queries in place of the legacy ones. */
  NewAlarm: 'ALARM',
} as const;

const Codes = z.array(z.string()).nullish();

const orgFeatures = endpoint({
  name: 'feature-flags',
  via: 'micro',
  path: 'externormal-microservice-business/common/getOrgInfo',
  send: () => ({}),
  take: entity(z.object({ orgFeatures: Codes, pOrgFeatures: Codes, topOrgFeatures: Codes })),
});

const { persister } = createQueryStorage(data => z.array(z.string()).parse(data));

/** The codes of the user's organisation and of those above it. The server knows the user by the session. */
export const queryFeatureFlags = (userNo: string) =>
  queryOptions({
    queryKey: ['feature-flags', userNo],
    async queryFn({ signal }) {
      const found = await call(orgFeatures, undefined, { signal });
      return [...new Set([found.orgFeatures, found.pOrgFeatures, found.topOrgFeatures].flatMap(codes => codes ?? []))];
    },
    persister,
  });

/** The flags of the signed-in user; undefined until they are known. Once a fetch has failed they count as none. */
export function useFeatureFlags(): readonly string[] | undefined {
  const session = useSession();
  const { data, errorUpdateCount } = useQuery(withSkip(queryFeatureFlags)(session?.userNo ?? skipToken));
  return data ?? (session && !errorUpdateCount ? undefined : []);
}

export const useFeatureEnabled = (code: string) => useFeatureFlags()?.includes(code);
