import { skipToken, useInfiniteQuery } from '@tanstack/react-query';

import { FilteredList } from '~/core/paging/FilteredList';
import { withSkipInfinite } from '~/core/query/queryClient';
import { useConstant } from '~/core/tools/reactHooks';

import { AlarmItemCard } from './AlarmItemCard';
import { rowKeyOf } from './alarmRecord';
import { allAlarms, infiniteQueryHistoricalAlarms, lastThreeDays } from './queries';
import { useAlarmFilter } from './useAlarmFilter';

export function HistoricalAlarms() {
  const days = useConstant(lastThreeDays);
  const filter = useAlarmFilter();
  const search = filter.search ? { ...filter.search, ...days } : skipToken;
  const query = useInfiniteQuery({ ...withSkipInfinite(infiniteQueryHistoricalAlarms)(search), select: allAlarms });
  return (
    <FilteredList
      filter={filter}
      emptyText={filter.emptyText}
      query={query}
      keyOf={({ soeid }, index) => rowKeyOf(soeid, index)}
      renderCard={alarm => <AlarmItemCard item={alarm} />}
    />
  );
}
