import { skipToken, useInfiniteQuery, type InfiniteData } from '@tanstack/react-query';
import { useMemo } from 'react';

import { REQUEST, useRequest, type CacheConfig, type Fetcher, type RequestHandle, type RequestKey } from '~/core/query/useRequest';

import { pagedLoadOf } from './pagedLoad';
import { usePagingListProps, type ListLooks } from './usePagingListProps';

export interface PagingWindow {
  start: number;
  limit: number;
  end: number;
  pageIndex: number;
}

/** The request of one page, or nothing. */
type PageKey<Reply> = (window: PagingWindow, previous: Reply | null) => RequestKey | null | undefined;

interface ReplyOptions<Reply, Row> extends CacheConfig {
  /** Takes the rows out of a reply; without it the reply is the rows. */
  flatten?: (reply: Reply) => readonly Row[] | null | undefined;
}

interface PagingOptions<Reply, Row> extends ReplyOptions<Reply, Row> {
  limit?: number;
}

export interface PagingHandle<Reply> extends RequestHandle<readonly Reply[]> {
  /** How many pages there are, the first one counted from the start. */
  size: number;
  /** Loads on until there are so many pages. */
  setSize: (size: number) => Promise<void>;
}

/** The fetcher may be left out. */
type Rest<Reply, Options> = [options?: Options] | [fetcher: Fetcher<Reply>, options?: Options];

const split = <Reply, Options>([first, second]: Rest<Reply, Options>) =>
  typeof first === 'function' ? ([first as Fetcher<Reply>, second] as const) : ([undefined, first as Options | undefined] as const);

function rowsOf<Reply, Row>(reply: Reply, flatten?: ReplyOptions<Reply, Row>['flatten']): readonly Row[] {
  const rows: unknown = flatten && reply != null ? flatten(reply) : reply;
  return Array.isArray(rows) ? rows : [];
}

/** Pages through cached requests. A filter that changes their keys begins another list. */
export function usePagingSWR<Reply, Row = Reply extends readonly (infer Item)[] ? Item : unknown>(
  getKey: PageKey<Reply>,
  ...rest: Rest<Reply, PagingOptions<Reply, Row>>
) {
  const [fetcher, { limit = 20, flatten, ...config } = {}] = split(rest);
  const keyOf = (pageIndex: number, previous: Reply | null) =>
    getKey({ start: pageIndex * limit, limit, end: (pageIndex + 1) * limit, pageIndex }, previous) || undefined;

  const first = keyOf(0, null);
  const query = useInfiniteQuery<Reply, Error, InfiniteData<Reply>, readonly unknown[], RequestKey | undefined>({
    ...config,
    queryKey: [REQUEST, first, 'pages'],
    ...(first ? fetcher && { queryFn: ({ pageParam }) => fetcher(pageParam!) } : { queryFn: skipToken }),
    initialPageParam: first,
    getNextPageParam: (last, pages) => (rowsOf(last, flatten).length < limit ? undefined : keyOf(pages.length, last)),
  });

  const pages = query.data?.pages;
  // An inline `flatten` is another one at every render.
  const data = useMemo(() => pages?.flatMap(page => rowsOf(page, flatten)) ?? null, [pages]); // oxlint-disable-line react/exhaustive-deps
  const { request, ...load } = pagedLoadOf(query);
  const isIdle = !data && !load.error && !load.loading;

  const handle: PagingHandle<Reply> = {
    data: pages,
    error: load.error,
    isValidating: query.isFetching,
    mutate: async () => void (first && (await query.refetch())),
    size: pages?.length ?? 1,
    async setSize(size) {
      for (let held = pages?.length ?? 0, failed = !first; held < size && !failed; held++) {
        failed = (await query.fetchNextPage({ cancelRefetch: false })).isError;
      }
    },
  };
  return [{ ...load, data, request: isIdle ? undefined : request }, handle] as const;
}

export function usePagingListSWR<Reply, Row = Reply extends readonly (infer Item)[] ? Item : unknown>(
  getKey: PageKey<Reply>,
  ...rest: Rest<Reply, PagingOptions<Reply, Row> & ListLooks>
) {
  const [paging, handle] = usePagingSWR<Reply, Row>(getKey, ...rest);
  return [usePagingListProps({ ...paging, ...split(rest)[1] }), handle] as const;
}

/** One cached request as a list, which has no further pages. */
export function useListSWR<Reply, Row = Reply extends readonly (infer Item)[] ? Item : unknown>(
  key: RequestKey | null | undefined,
  ...rest: Rest<Reply, ReplyOptions<Reply, Row> & Omit<ListLooks, 'emptyStyle' | 'isEmpty'>>
) {
  const [fetcher, { flatten, ...options } = {}] = split(rest);
  const handle = useRequest<Reply>(key, fetcher, options);
  const { data: reply, error, isValidating: loading, mutate } = handle;
  const data = useMemo(() => (reply === undefined ? null : rowsOf(reply, flatten)), [reply]); // oxlint-disable-line react/exhaustive-deps
  const isIdle = !data && !error && !loading;
  const listProps = usePagingListProps({
    ...options,
    data,
    error,
    loading,
    noMore: true,
    request: isIdle ? undefined : () => void mutate(),
  });
  return [listProps, handle] as const;
}
