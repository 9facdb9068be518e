/*
 * Shows the rows of a query as cards, with loading, failure and emptiness handled in the place of
 * the list. The caller owns the filter: the chips and the header filter both hand a new value to
 * setValue. No row is filtered here, so the query's data must already match that value.
 */
import type { UseQueryResult } from '@tanstack/react-query';
import type { ReactElement } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { CustomRefreshControl } from '~/core/kit/CustomRefreshControl';
import { VirtualList } from '~/core/list/VirtualList';
import { Fallback, FallbackResponse } from '~/core/ui/Fallback';
import type { FilterSection, FilterValue } from '~/core/ui/filter/filter';
import { FilterSelectedItems } from '~/core/ui/filter/FilterSelectedItems';
import { HeaderFilter } from '~/core/ui/filter/HeaderFilter';

export interface ListFilter {
  /**
   * Its JSON is the key of the list, so a changed value mounts the list anew, while a new object
   * with the same content keeps the scroll position.
   */
  value: FilterValue;
  setValue: (value: FilterValue) => void;
  sections: FilterSection[];
}

interface FilteredListProps<Row> {
  /** Without one there is neither button nor chip. */
  filter?: ListFilter;
  query: UseQueryResult<Row[]>;
  /**
   * Keys must be unique among the rows; the index is there for rows that have no identifier of
   * their own.
   */
  keyOf: (row: Row, index: number) => string;
  renderCard: (row: Row) => ReactElement;
  /** Without one, an empty list offers to try again. */
  emptyText?: string;
  drawDistance?: number;
}

/** A screen of cards that load all at once, under the chips of a filter. */
export function FilteredList<Row>({ filter, query, keyOf, renderCard, emptyText, drawDistance }: FilteredListProps<Row>) {
  // The inset goes into the footer, so the last card can be scrolled clear of the bottom edge.
  const { bottom } = useSafeAreaInsets();
  // The pending and error states feed only the empty component, so rows already loaded stay when a
  // refetch fails. An error offers a retry even where emptyText is given.
  const { data, error, isPending, isRefetching, refetch } = query;
  const reload = () => void refetch();
  return (
    <View className="flex-1 bg-muted">
      <VirtualList
        // Another filter begins at the top.
        key={JSON.stringify(filter?.value ?? {})}
        data={data}
        keyExtractor={keyOf}
        renderItem={({ item }) => <View className="px-3 pt-3">{renderCard(item)}</View>}
        drawDistance={drawDistance}
        refreshControl={<CustomRefreshControl loading={isRefetching} onRefresh={reload} />}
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
        ListEmptyComponent={
          <Fallback className="min-h-80">
            <FallbackResponse
              isPending={isPending}
              error={error}
              description={emptyText}
              onRetry={error || !emptyText ? reload : undefined}
            />
          </Fallback>
        }
        ListFooterComponent={<View style={{ height: bottom + 12 }} />}
      />
      {filter && <HeaderFilter sections={filter.sections} value={filter.value} onChange={filter.setValue} />}
    </View>
  );
}
