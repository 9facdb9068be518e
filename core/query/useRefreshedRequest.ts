import type { SkipToken } from '@tanstack/react-query';

import { queryClient } from './queryClient';
import { useRefreshRegister } from './RefreshProvider';
import { keyOfRequest, useRequest, type Source } from './useRequest';

/** `useRequest` within a `RefreshProvider`, which hears of a failed refresh: `mutate` would keep that to itself. */
export function useRefreshedRequest<Args, Reply>(source: Source<Args, Reply>, args: NoInfer<Args> | SkipToken) {
  const request = useRequest(source, args);
  useRefreshRegister(async () => {
    await request.mutate();
    return queryClient.getQueryState(keyOfRequest(source, args));
  });
  return request;
}
