import type { StyleProp, ViewStyle } from 'react-native';

import { getPrettyErrorMessage } from '~/core/errors/errorWording';
import { CustomRefreshControl } from '~/core/kit/CustomRefreshControl';
import { Empty } from '~/core/kit/Empty';
import { ListFooter } from '~/core/kit/ListFooter';

import { footerOf, type PagedLoad } from './pagedLoad';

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
}

const texts = { loading: '加载中..', complete: '没有更多了', more: '点击加载更多' };

/** What a legacy list needs beside its rows: pull to refresh, empty and failed states, more at the end. */
export function usePagingListProps<Row>({
  data,
  isEmpty = !data?.length,
  refreshDisabled = false,
  onRefresh,
  emptyText = '没有数据',
  emptyStyle,
  baseErrorMessage,
  ...load
}: ListDescription<Row>) {
  const { request, loading, error, noMore } = load;
  const footer = isEmpty ? undefined : footerOf(load);
  const refresh = () => {
    request?.(true);
    onRefresh?.();
  };
  return {
    data,
    refreshControl: request && !refreshDisabled ? <CustomRefreshControl loading={Boolean(loading)} onRefresh={refresh} /> : undefined,
    ListEmptyComponent: (
      <Empty
        text={emptyText}
        error={error}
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
    onEndReached: request && !noMore ? () => request() : undefined,
  };
}
