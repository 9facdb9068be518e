import { skipToken, useInfiniteQuery } from '@tanstack/react-query';

import { FilteredList } from '~/core/paging/FilteredList';
import { withSkipInfinite } from '~/core/query/queryClient';

import { AlarmItemCard } from './AlarmItemCard';
import { alarmsOf, infiniteQueryHistoricalAlarms, lastThreeDays } from './queries';
import { useAlarmFilter } from './useAlarmFilter';

export function HistoricalAlarms() {
  const filter = useAlarmFilter();
  const search = filter.search ? { ...filter.search, ...lastThreeDays() } : skipToken;
  const query = useInfiniteQuery({ ...withSkipInfinite(infiniteQueryHistoricalAlarms)(search), select: alarmsOf });
  return (
    <FilteredList
      filter={filter}
      emptyText={filter.emptyText}
      query={query}
      keyOf={({ soeid }) => soeid}
      renderCard={alarm => <AlarmItemCard item={alarm} />}
    />
  );
}
