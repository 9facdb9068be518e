import type { UseInfiniteQueryResult } from '@tanstack/react-query';
import type { ReactElement, ReactNode } from 'react';
import { View } from 'react-native';

import { VirtualList } from '~/core/list/VirtualList';
import { getPagingListProps, type PagingQueryOptions } from '~/core/paging/getPagingListProps';
import { Fallback, FallbackResponse } from '~/core/ui/Fallback';
import { FilterSelectedItems } from '~/core/ui/filter/FilterSelectedItems';
import { HeaderFilter } from '~/core/ui/filter/HeaderFilter';

import type { Alarm } from './alarmRecord';
import type { AlarmFilter } from './useAlarmFilter';

interface AlarmCardListProps extends Pick<PagingQueryOptions, 'renderFooter'> {
  filter: AlarmFilter;
  query: UseInfiniteQueryResult<Alarm[]>;
  keyOf: (alarm: Alarm, index: number) => string;
  renderCard: (alarm: Alarm) => ReactElement;
  /** Below the list. */
  children?: ReactNode;
}

/** The screen of the current alarms and of the history: cards under the chips of a filter, which opens from the header. */
export function AlarmCardList({ filter, query, keyOf, renderCard, renderFooter, children }: AlarmCardListProps) {
  const { value, setValue, sections } = filter;
  const { error, isLoading, refetch } = filter.awaited ?? query;
  const renderEmpty = () => (
    <Fallback className="min-h-80">
      <FallbackResponse
        error={error}
        isPending={isLoading}
        description={filter.isSet ? '暂无数据，切换筛选条件重试' : '暂无数据'}
        onRetry={error ? () => void refetch() : undefined}
      />
    </Fallback>
  );
  return (
    <View className="flex-1 bg-muted">
      <VirtualList
        // Another filter begins at the top.
        key={JSON.stringify(value)}
        {...getPagingListProps(query, { renderEmpty, renderFooter })}
        data={query.data}
        keyExtractor={keyOf}
        renderItem={({ item }) => renderCard(item)}
        ListHeaderComponent={
          <FilterSelectedItems className="px-3 pt-3" value={value} sections={sections} onClear={(_key, _id, rest) => setValue(rest)} />
        }
      />
      {children}
      <HeaderFilter sections={sections} value={value} onChange={setValue} />
    </View>
  );
}
