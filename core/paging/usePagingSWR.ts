import { skipToken, useInfiniteQuery, type InfiniteData, type QueryKey, type SkipToken } from '@tanstack/react-query';
import { sumBy } from 'es-toolkit';
import { useMemo } from 'react';

import { rowCountOf } from '~/core/api/rowCount';
import { loadFrom, REQUEST, requestKeyOf, useRequest, type CacheConfig, type RequestHandle, type Source } from '~/core/query/useRequest';

import { pagedLoadOf } from './pagedLoad';
import { usePagingListProps, type ListLooks } from './usePagingListProps';

export interface PagingWindow {
  start: number;
  limit: number;
  end: number;
  pageIndex: number;
}

/** The arguments that ask for one page; `skipToken` asks for none. */
type PageArgs<Args, Reply> = (window: PagingWindow, previous: Reply | null) => Args | SkipToken;

type ItemOf<Reply> = Reply extends readonly (infer Item)[] ? Item : unknown;

interface ReplyOptions<Reply, Row> extends CacheConfig {
  /** Takes the rows out of a reply; without it the reply is the rows. */
  flatten?: (reply: Reply) => readonly Row[] | null | undefined;
}

interface PagingOptions<Reply, Row> extends ReplyOptions<Reply, Row> {
  limit?: number;
  /** For replies that tell it themselves; without it, a page with fewer rows than `limit` is the last. */
  isLast?: (reply: Reply) => boolean;
}

export interface PagingHandle<Reply> extends RequestHandle<readonly Reply[]> {
  /** How many pages there are, the first one counted from the start. */
  size: number;
  /** Loads on until there are so many pages. */
  setSize: (size: number) => Promise<void>;
}

function rowsOf<Reply, Row>(reply: Reply, flatten?: ReplyOptions<Reply, Row>['flatten']): readonly Row[] {
  const rows: unknown = flatten && reply != null ? flatten(reply) : reply;
  return Array.isArray(rows) ? rows : [];
}

/** Pages through a row, in the cache. A filter that changes the arguments of the first page begins another list. */
export function usePagingSWR<Args, Reply, Row = ItemOf<Reply>>(
  source: Source<Args, Reply>,
  argsOf: NoInfer<PageArgs<Args, Reply>>,
  { limit = 20, flatten, isLast = reply => rowCountOf(rowsOf(reply, flatten)) < limit, ...config }: PagingOptions<NoInfer<Reply>, Row> = {},
) {
  const pageAt = (pageIndex: number, previous: Reply | null) => {
    const args = argsOf({ start: pageIndex * limit, limit, end: (pageIndex + 1) * limit, pageIndex }, previous);
    return args === skipToken ? undefined : { args };
  };

  const first = pageAt(0, null);
  const query = useInfiniteQuery<Reply, Error, InfiniteData<Reply>, QueryKey, typeof first>({
    ...config,
    queryKey: first ? [...requestKeyOf(source), first.args, 'pages'] : [REQUEST],
    queryFn: first ? ({ pageParam = first, signal }) => loadFrom(source, pageParam.args, signal) : skipToken,
    initialPageParam: first,
    getNextPageParam: (last, pages) => (isLast(last) ? undefined : pageAt(pages.length, last)),
  });

  const pages = query.data?.pages;
  // An inline `flatten` is another one at every render.
  const rows = useMemo(() => pages?.map(page => rowsOf(page, flatten)) ?? [], [pages]); // oxlint-disable-line react/exhaustive-deps
  const data = useMemo(() => (pages ? rows.flat() : null), [pages, rows]);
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
  const paging = { ...load, data, pages: rows.length, count: sumBy(rows, rowCountOf), request: isIdle ? undefined : request };
  return [paging, handle] as const;
}

export function usePagingListSWR<Args, Reply, Row = ItemOf<Reply>>(
  source: Source<Args, Reply>,
  argsOf: NoInfer<PageArgs<Args, Reply>>,
  options?: PagingOptions<NoInfer<Reply>, Row> & ListLooks,
) {
  const [paging, handle] = usePagingSWR<Args, Reply, Row>(source, argsOf, options);
  return [usePagingListProps({ ...paging, ...options }), handle] as const;
}

/** One cached request as a list, which has no further pages. */
export function useListSWR<Args, Reply, Row = ItemOf<Reply>>(
  source: Source<Args, Reply>,
  args: NoInfer<Args> | SkipToken,
  { flatten, ...options }: ReplyOptions<NoInfer<Reply>, Row> & Omit<ListLooks, 'emptyStyle' | 'isEmpty'> = {},
) {
  const handle = useRequest(source, args, options);
  const { data: reply, error, isValidating: loading, mutate } = handle;
  const data = useMemo(() => (reply === undefined ? null : rowsOf(reply, flatten)), [reply]); // oxlint-disable-line react/exhaustive-deps
  const isIdle = !data && !error && !loading;
  const listProps = usePagingListProps({
    ...options,
    data,
    count: data ? rowCountOf(data) : 0,
    error,
    loading,
    noMore: true,
    request: isIdle ? undefined : () => void mutate(),
  });
  return [listProps, handle] as const;
}
