import type { UseInfiniteQueryResult, UseQueryResult } from '@tanstack/react-query';
import type { ReactElement, ReactNode } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { VirtualList, type RowsOnShow } from '~/core/list/VirtualList';
import { Fallback, FallbackResponse } from '~/core/ui/Fallback';
import type { FilterSection, FilterValue } from '~/core/ui/filter/filter';
import { FilterSelectedItems } from '~/core/ui/filter/FilterSelectedItems';
import { HeaderFilter } from '~/core/ui/filter/HeaderFilter';

import { getPagingListProps, renderPagingListRefreshControl, type PagingQueryOptions } from './getPagingListProps';
import type { PagingQuery } from './pagedLoad';

export interface ListFilter {
  value: FilterValue;
  setValue: (value: FilterValue) => void;
  sections: FilterSection[];
  /** A query that has to tell first what the list is to ask for: until then the list waits or fails as it does. */
  awaited?: UseQueryResult;
}

interface FilteredListProps<Row> extends Pick<PagingQueryOptions, 'renderFooter'> {
  /** Without one there is neither button nor chip. */
  filter?: ListFilter;
  /** All cards at once, or page by page. */
  query: UseQueryResult<Row[]> | UseInfiniteQueryResult<Row[]>;
  keyOf: (row: Row, index: number) => string;
  renderCard: (row: Row) => ReactElement;
  /** Without one, an empty list offers to try again. */
  emptyText?: string;
  drawDistance?: number;
  /** Told each time that other rows are on show. */
  onShow?: (rows: RowsOnShow) => void;
  /** Above the end of the list. */
  children?: ReactNode;
}

const RoomAtEnd = () => <View style={{ height: useSafeAreaInsets().bottom + 12 }} />;

/** A screen of cards under the chips of a filter, which opens from the header. */
export function FilteredList<Row>({
  filter,
  query,
  keyOf,
  renderCard,
  emptyText,
  drawDistance,
  renderFooter,
  onShow,
  children,
}: FilteredListProps<Row>) {
  const { awaited } = filter ?? {};
  const { error, refetch } = awaited ?? query;
  const renderEmpty = ({ isLoading }: Pick<PagingQuery, 'isLoading'>) => (
    <Fallback className="min-h-80">
      <FallbackResponse
        isPending={awaited ? awaited.isLoading : query.isPending || isLoading}
        error={error}
        description={emptyText}
        onRetry={error || !emptyText ? () => void refetch() : undefined}
      />
    </Fallback>
  );
  const list =
    'fetchNextPage' in query
      ? getPagingListProps(query, { renderEmpty, renderFooter })
      : {
          refreshControl: renderPagingListRefreshControl(query),
          ListEmptyComponent: renderEmpty(query),
          ListFooterComponent: <RoomAtEnd />,
          onShow: undefined,
        };
  return (
    <View className="flex-1 bg-muted">
      <VirtualList
        // Another filter begins at the top.
        key={JSON.stringify(filter?.value ?? {})}
        {...list}
        data={query.data}
        keyExtractor={keyOf}
        renderItem={({ item }) => <View className="px-3 pt-3">{renderCard(item)}</View>}
        drawDistance={drawDistance}
        onShow={rows => {
          list.onShow?.(rows);
          onShow?.(rows);
        }}
        ListHeaderComponent={
          filter && (
            <FilterSelectedItems
              className="px-3 pt-3"
              value={filter.value}
              sections={filter.sections}
              onClear={(_key, _id, rest) => filter.setValue(rest)}
            />
          )
        }
      />
      {children}
      {filter && <HeaderFilter sections={filter.sections} value={filter.value} onChange={filter.setValue} />}
    </View>
  );
}
