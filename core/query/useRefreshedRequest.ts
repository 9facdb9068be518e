import type { SkipToken } from '@tanstack/react-query';

import { queryClient } from './queryClient';
import { useRefreshRegister } from './RefreshProvider';
import { keyOfRequest, useRequest, type Source } from './useRequest';

/** `useRequest` within a `RefreshProvider`, which hears of a failed refresh: `mutate` would keep that to itself. */
export function useRefreshedRequest<Args, Reply>(source: Source<Args, Reply>, args: NoInfer<Args> | SkipToken) {
  useRefreshRegister(() => queryClient.refetchQueries({ queryKey: keyOfRequest(source, args), exact: true }, { throwOnError: true }));
  return useRequest(source, args);
}
