import { renderHook, waitFor } from '@testing-library/react-native';
import type { ReactNode } from 'react';

import { queryClient, QueryProvider } from '~/core/query/queryClient';

import { ExperimentalFeatures, queryFeatureFlags, useFeatureEnabled } from './featureFlags';
import { SessionProvider } from './Session';

const fetching = jest.spyOn(globalThis, 'fetch');
const answer = (entity: object) =>
  fetching.mockImplementation(async () => new Response(JSON.stringify({ code: 200, type: 'EntityData', data: { entity } })));

const wrapper = ({ children }: { children: ReactNode }) => (
  <QueryProvider>
    <SessionProvider>{children}</SessionProvider>
  </QueryProvider>
);

afterEach(() => queryClient.clear());

function signedIn(userNo: string) {
  queryClient.setQueryData(['session'], { userNo, expiration: Date.now() + 60_000 } as never);
  return renderHook(() => useFeatureEnabled(ExperimentalFeatures.NewAlarm), { wrapper }).result;
}

test('the flags of all organisations above count, each once', async () => {
  answer({ orgFeatures: ['ALARM'], pOrgFeatures: null, topOrgFeatures: ['DNP', 'ALARM'] });
  const enabled = signedIn('A1');
  expect(enabled.current).toBeUndefined();
  await waitFor(() => expect(enabled.current).toBe(true));
  expect(queryClient.getQueryData(queryFeatureFlags('A1').queryKey)).toEqual(['ALARM', 'DNP']);
});

test('flags that cannot be had count as none, until they come after all', async () => {
  fetching.mockRejectedValueOnce(new TypeError('Network request failed'));
  const enabled = signedIn('B2');
  await waitFor(() => expect(enabled.current).toBe(false));
  answer({ orgFeatures: ['ALARM'] });
  const refetch = queryClient.refetchQueries({ queryKey: ['feature-flags'] });
  expect(enabled.current).toBe(false);
  await refetch;
  await waitFor(() => expect(enabled.current).toBe(true));
});
