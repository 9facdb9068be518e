import { skipToken, useInfiniteQuery } from '@tanstack/react-query';

import { withSkipInfinite } from '~/core/query/queryClient';
import { useConstant } from '~/core/tools/reactHooks';

import { AlarmCardList } from './AlarmCardList';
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
    <AlarmCardList
      filter={filter}
      query={query}
      keyOf={({ soeid }, index) => rowKeyOf(soeid, index)}
      renderCard={alarm => <AlarmItemCard item={alarm} />}
    />
  );
}
