import { skipToken, useQuery } from '@tanstack/react-query';

/** A request written as one text, or whatever else its fetcher takes. */
export type RequestKey = string | readonly unknown[];
export type Fetcher<Reply> = (key: RequestKey) => Reply | Promise<Reply>;

/** Begins the cache key of every such request: they are forgotten together when the user signs out. */
export const REQUEST = 'request';

export interface CacheConfig {
  /** In milliseconds, like the others. */
  refetchInterval?: number;
  staleTime?: number;
  gcTime?: number;
}

export interface RequestHandle<Data> {
  data?: Data;
  error?: unknown;
  isValidating: boolean;
  /** Asks again, and is done when the answer is there. */
  mutate: () => Promise<void>;
}

/** Reads a request through the cache: what is known at once, and then anew. Without a key it asks nothing. */
export function useRequest<Reply>(
  key: RequestKey | null | undefined,
  fetcher?: Fetcher<Reply>,
  config?: CacheConfig,
): RequestHandle<Reply> {
  const { data, error, isFetching, refetch } = useQuery<Reply>({
    ...config,
    queryKey: [REQUEST, key],
    ...(key ? fetcher && { queryFn: () => fetcher(key) } : { queryFn: skipToken }),
  });
  return { data, error: error ?? undefined, isValidating: isFetching, mutate: async () => void (key && (await refetch())) };
}
