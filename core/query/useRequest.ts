import { skipToken, useQuery, type SkipToken } from '@tanstack/react-query';

import { call } from '~/core/api/call';
import type { Endpoint } from '~/core/api/endpoint';

/** Stands in for an endpoint row where a reply takes more than one call. */
export interface Loader<Args, Reply> {
  name: string;
  load: (args: Args, options: { signal: AbortSignal }) => Reply | Promise<Reply>;
}

export type Source<Args, Reply> = Endpoint<Args, Reply> | Loader<Args, Reply>;

/** Begins the cache key of every such request: they are forgotten together when the user signs out. */
export const REQUEST = 'request';

/** The key of all that is cached of a row, whatever its arguments: for `invalidateQueries` after a write. */
export const requestKeyOf = ({ name }: Pick<Endpoint<never, unknown>, 'name'>) => [REQUEST, name];

/** The key of one request. */
export const keyOfRequest = (source: Pick<Endpoint<never, unknown>, 'name'>, args: unknown) => [...requestKeyOf(source), args];

export const loadFrom = <Args, Reply>(source: Source<Args, Reply>, args: Args, signal: AbortSignal) =>
  'load' in source ? source.load(args, { signal }) : call(source, args, { signal });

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

/** Reads a row through the cache: what is known at once, and then anew. With `skipToken` for its arguments it asks nothing. */
export function useRequest<Reply>(source: Source<undefined, Reply>): RequestHandle<Reply>;
export function useRequest<Args, Reply>(
  source: Source<Args, Reply>,
  args: NoInfer<Args> | SkipToken,
  config?: CacheConfig,
): RequestHandle<Reply>;
export function useRequest<Args, Reply>(source: Source<Args, Reply>, args?: Args | SkipToken, config?: CacheConfig): RequestHandle<Reply> {
  const isSkipped = args === skipToken;
  const { data, error, isFetching, refetch } = useQuery<Reply>({
    ...config,
    queryKey: isSkipped ? [REQUEST] : keyOfRequest(source, args),
    queryFn: isSkipped ? skipToken : ({ signal }) => loadFrom(source, args as Args, signal),
  });
  return { data, error: error ?? undefined, isValidating: isFetching, mutate: async () => void (isSkipped || (await refetch())) };
}
