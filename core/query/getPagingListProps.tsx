import type { ReactElement } from 'react';
import { getUserAccessibleErrorMessage } from '~/core/api/userAccessible';
import { RefreshControl, type RefreshControlProps } from '~/core/device/RefreshControl';
import { Button } from '~/core/ui/Button';
import { DefaultLightColors } from '~/core/ui/colors';
import { Fallback, FallbackResponse } from '~/core/ui/Fallback';

/** An infinite query whose pages have been flattened into one list of records. */
export interface PagingQuery {
  data?: unknown;
  error: unknown;
  isLoading: boolean;
  isRefetching: boolean;
  isFetchingNextPage: boolean;
  isFetchNextPageError: boolean;
  hasNextPage: boolean;
  refetch: () => unknown;
  fetchNextPage: (options?: { cancelRefetch?: boolean }) => unknown;
}

type Render<Props = unknown> = (query: PagingQuery) => ReactElement<Props>;

export interface PagingListOptions {
  hasData?: boolean;
  renderRefreshControl?: Render<RefreshControlProps>;
  renderEmpty?: Render;
  renderFooter?: Render;
}

/** Turns an infinite query into what a virtual list needs: pull to refresh, empty and failed states, more at the end. */
export function getPagingListProps(query: PagingQuery, options: boolean | PagingListOptions = {}) {
  const {
    hasData = Array.isArray(query.data) && query.data.length > 0,
    renderRefreshControl = renderPagingListRefreshControl,
    renderEmpty = renderPagingListEmpty,
    renderFooter = renderPagingListFooter,
  } = typeof options === 'boolean' ? { hasData: options } : options;
  return {
    refreshControl: renderRefreshControl(query),
    ListEmptyComponent: hasData ? null : renderEmpty(query),
    ListFooterComponent: hasData ? renderFooter(query) : null,
    onEndReached() {
      if (query.hasNextPage && !query.isFetchNextPageError) void query.fetchNextPage({ cancelRefetch: false });
    },
  };
}

export const renderPagingListRefreshControl: Render<RefreshControlProps> = ({ isRefetching, refetch }) => (
  <RefreshControl refreshing={isRefetching} colors={[DefaultLightColors.brand]} onRefresh={() => void refetch()} />
);

export const renderPagingListEmpty: Render = ({ error, isLoading, refetch }) => (
  <Fallback className="min-h-80">
    <FallbackResponse error={error} isPending={isLoading} description="没有数据" onRetry={() => void refetch()} />
  </Fallback>
);

export const renderPagingListFooter: Render = query => {
  const { error, hasNextPage, isFetchingNextPage, isFetchNextPageError, isRefetching } = query;
  // A complete list whose refresh failed can only be loaded again.
  const reload = !hasNextPage && Boolean(error);
  let label = hasNextPage ? '点击加载更多' : '没有更多了';
  if (error) label = getUserAccessibleErrorMessage(error) ?? '加载失败';
  if (isFetchingNextPage) label = '';
  return (
    <Button
      variant="ghost"
      pending={isFetchingNextPage}
      disabled={isRefetching || !(hasNextPage || reload)}
      textClassName={isFetchNextPageError || reload ? 'text-destructive' : 'font-normal text-muted-foreground'}
      onPress={() => void (reload ? query.refetch() : query.fetchNextPage())}
    >
      {label}
    </Button>
  );
};
