import { useEffect } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

import { getPrettyErrorMessage } from '~/core/errors/errorWording';
import { CustomRefreshControl } from '~/core/kit/CustomRefreshControl';
import { Empty } from '~/core/kit/Empty';
import { ListFooter } from '~/core/kit/ListFooter';
import { useFunc } from '~/core/tools/reactHooks';

import { failureOf, footerOf, MOST_PASSED, type PagedLoad } from './pagedLoad';

export interface ListLooks {
  refreshDisabled?: boolean;
  /** Called after a pull has started a refresh. */
  onRefresh?: () => void;
  emptyText?: string;
  emptyStyle?: StyleProp<ViewStyle>;
  /** Begins every error text of the list. */
  baseErrorMessage?: string;
  isEmpty?: boolean;
}

export interface ListDescription<Row> extends PagedLoad, ListLooks {
  data?: readonly Row[] | null;
  /** How many pages have come. */
  pages?: number;
  /** How many rows the replies had, of which `data` has the usable ones. */
  count?: number;
}

const texts = { loading: '加载中..', complete: '没有更多了', more: '点击加载更多' };

/** No row of a full page may be usable: a list that has nothing to show yet goes on to the next one by itself. True while it does. */
function usePassing({ data, pages = 0, loading, error, noMore, request }: ListDescription<unknown>) {
  const isPassing = data?.length === 0 && pages > 0 && pages < MOST_PASSED && !noMore && !error && request !== undefined;
  const next = useFunc(() => request?.());
  useEffect(() => {
    if (isPassing && !loading) next();
  }, [isPassing, loading, pages, next]);
  return isPassing;
}

/** What a legacy list needs beside its rows: pull to refresh, empty and failed states, more at the end. */
export function usePagingListProps<Row>({
  data,
  isEmpty = !data?.length,
  refreshDisabled = false,
  onRefresh,
  emptyText = '没有数据',
  emptyStyle,
  baseErrorMessage,
  pages,
  count = 0,
  ...load
}: ListDescription<Row>) {
  const { request, error, noMore, onShow } = load;
  const loading = usePassing({ data, pages, ...load }) || load.loading;
  const footer = isEmpty ? undefined : footerOf(load);
  const refresh = () => {
    request?.(true);
    onRefresh?.();
  };
  return {
    data,
    refreshControl:
      request && !refreshDisabled ? <CustomRefreshControl loading={Boolean(loading)} error={error} onRefresh={refresh} /> : undefined,
    ListEmptyComponent: (
      <Empty
        text={emptyText}
        error={failureOf(data, error, count)}
        baseErrorMessage={baseErrorMessage}
        loading={loading}
        onRetry={request && (() => request(true))}
        style={emptyStyle}
      />
    ),
    ListFooterComponent: footer && (
      <ListFooter
        pending={loading}
        text={footer.state === 'failed' ? getPrettyErrorMessage(error, baseErrorMessage) : texts[footer.state]}
        onPress={footer.onPress}
      />
    ),
    // An empty list always shows its end, and would ask without end.
    onEndReached: data?.length && request && !noMore ? () => request() : undefined,
    onShow,
  };
}
