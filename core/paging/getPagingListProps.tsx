import { useEffect, useState, type ReactElement } from 'react';

import type { RefreshControlProps } from '~/core/device/RefreshControl';
import { getUserAccessibleErrorMessage } from '~/core/errors/userAccessible';
import { CustomRefreshControl } from '~/core/kit/CustomRefreshControl';
import { useFunc } from '~/core/tools/reactHooks';
import { Button } from '~/core/ui/Button';
import { Fallback, FallbackResponse } from '~/core/ui/Fallback';

import { failureOf, footerOf, MOST_PASSED, pagedLoadOf, type PagingQuery } from './pagedLoad';

type Render<Props = unknown, Query = PagingQuery> = (query: Query) => ReactElement<Props>;

/** A list that comes in one reply can be pulled, and be empty, just the same. */
type AnyQuery = Pick<PagingQuery, 'error' | 'isLoading' | 'isRefetching' | 'refetch'>;

export interface PagingQueryOptions {
  hasData?: boolean;
  renderRefreshControl?: Render<RefreshControlProps>;
  renderEmpty?: Render;
  renderFooter?: Render;
}

/** Stands for a list that has nothing to show yet, though there are more pages: it asks for the next one. */
function Passing({ query, renderEmpty }: { query: PagingQuery; renderEmpty: Render }) {
  const [passed, setPassed] = useState(1);
  const isPassing = !query.error && passed < MOST_PASSED;
  const next = useFunc(async () => {
    await query.fetchNextPage({ cancelRefetch: false });
    setPassed(passed + 1);
  });
  useEffect(() => {
    if (isPassing) void next();
  }, [isPassing, passed, next]);
  return renderEmpty({ ...query, isLoading: query.isLoading || isPassing });
}

/** Turns an infinite query into what a virtual list needs: pull to refresh, empty and failed states, more at the end. */
export function getPagingListProps(query: PagingQuery, options: boolean | PagingQueryOptions = {}) {
  const {
    hasData = Array.isArray(query.data) && query.data.length > 0,
    renderRefreshControl = renderPagingListRefreshControl,
    renderEmpty = renderPagingListEmpty,
    renderFooter = renderPagingListFooter,
  } = typeof options === 'boolean' ? { hasData: options } : options;
  const emptyOf: Render = state => renderEmpty({ ...state, error: failureOf(state.data, state.error) });
  const empty = query.hasNextPage ? <Passing query={query} renderEmpty={emptyOf} /> : emptyOf(query);
  return {
    refreshControl: renderRefreshControl(query),
    ListEmptyComponent: hasData ? null : empty,
    ListFooterComponent: hasData ? renderFooter(query) : null,
    onShow: pagedLoadOf(query).onShow,
    onEndReached() {
      // An empty list always shows its end, and would ask without end.
      if (hasData && query.hasNextPage && !query.isFetchNextPageError) void query.fetchNextPage({ cancelRefetch: false });
    },
  };
}

export const renderPagingListRefreshControl: Render<RefreshControlProps, AnyQuery> = ({ error, isRefetching, refetch }) => (
  <CustomRefreshControl loading={isRefetching} error={error} onRefresh={() => void refetch()} />
);

export const renderPagingListEmpty: Render<unknown, AnyQuery> = ({ error, isLoading, refetch }) => (
  <Fallback className="min-h-80">
    <FallbackResponse error={error} isPending={isLoading} description="没有数据" onRetry={() => void refetch()} />
  </Fallback>
);

export const renderPagingListFooter: Render = query => {
  const { state, onPress } = footerOf({ ...pagedLoadOf(query), loading: query.isFetchingNextPage })!;
  const failure = getUserAccessibleErrorMessage(query.error) ?? '加载失败';
  return (
    <Button
      variant="ghost"
      pending={state === 'loading'}
      disabled={query.isRefetching || state === 'complete'}
      textClassName={state === 'failed' ? 'text-destructive' : 'font-normal text-muted-foreground'}
      onPress={onPress}
    >
      {{ loading: '', failed: failure, complete: '没有更多了', more: '点击加载更多' }[state]}
    </Button>
  );
};
