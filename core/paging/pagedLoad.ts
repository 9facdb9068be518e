import { rowCountOf } from '~/core/api/rowCount';
import { ApiDataSchemeError } from '~/core/errors/errors';
import type { RowsOnShow } from '~/core/list/VirtualList';

/** How a list stands that is loaded page by page, whatever loads it. */
export interface PagedLoad {
  loading?: boolean;
  error?: unknown;
  noMore?: boolean;
  /** Loads the next page, or once more what failed; with `true` it loads everything anew. */
  request?: (refresh?: boolean) => void;
  /** Told which rows are on show. */
  onShow?: (rows: RowsOnShow) => void;
}

/** While they have nothing to show, so many pages are asked for one after another: a service of which nothing can be read has no end. */
export const MOST_PASSED = 10;

const unreadable = new ApiDataSchemeError(new Error('None of the rows can be used'));

/** Why a list shows nothing: its load has failed, or no row of the replies, which had `count`, can be read. That is not nothing. */
export const failureOf = (rows: unknown, error: unknown, count = Array.isArray(rows) ? rowCountOf(rows) : 0) =>
  error ?? (Array.isArray(rows) && rows.length === 0 && count > 0 ? unreadable : undefined);

interface Footer {
  state: 'loading' | 'failed' | 'complete' | 'more';
  onPress?: () => void;
}

/** What the last row of a list tells, if anything, and what a press on it does. */
export function footerOf({ loading, error, noMore, request }: PagedLoad): Footer | undefined {
  const onPress = request && (() => request());
  if (loading) return { state: 'loading' };
  if (error) return { state: 'failed', onPress };
  if (noMore) return { state: 'complete' };
  return onPress && { state: 'more', onPress };
}

/** An infinite query. Its pages may have been joined into one list of records. */
export interface PagingQuery {
  data?: unknown;
  error: unknown;
  isLoading: boolean;
  isRefetching: boolean;
  isFetchingNextPage: boolean;
  isFetchNextPageError: boolean;
  hasNextPage: boolean;
  refetch: () => unknown;
  fetchNextPage: (options?: { cancelRefetch?: boolean; rows?: RowsOnShow }) => unknown;
}

export const pagedLoadOf = (query: PagingQuery) => ({
  loading: query.isLoading || query.isRefetching || query.isFetchingNextPage,
  error: query.error ?? undefined,
  noMore: query.data !== undefined && !query.hasNextPage,
  request(refresh = false) {
    const refreshFailed = Boolean(query.error) && !query.isFetchNextPageError;
    // A second request for a page while one is under way adds none.
    void (refresh || refreshFailed ? query.refetch() : query.fetchNextPage({ cancelRefetch: false }));
  },
  // Its observer hands them on to `core/query/pagewise`.
  onShow: (rows: RowsOnShow) => void query.fetchNextPage({ rows }),
});
