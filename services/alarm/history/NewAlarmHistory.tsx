import { skipToken, useInfiniteQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { View } from 'react-native';

import { useToday } from '~/core/date/useToday';
import { VirtualList } from '~/core/list/VirtualList';
import { getPagingListProps } from '~/core/paging/getPagingListProps';
import type { PagingQuery } from '~/core/paging/pagedLoad';
import { useOrg } from '~/core/people/useOrg';
import { withSkipInfinite } from '~/core/query/queryClient';
import { Fallback, FallbackResponse } from '~/core/ui/Fallback';
import type { AlarmSearch, AlarmWindow } from '~/new-app/features/alarm/endpoints';
import { distinctAlarms, infiniteQueryHistoricalAlarms, lastThreeDays } from '~/new-app/features/alarm/queries';

import { Item, itemPropsOf } from '../Item';
import { AlarmLevelStatusBar } from './AlarmLevelStatusBar';
import { HistoryOrgRow } from './HistoryOrgRow';

/** Shares its pages with the list of that level. */
function AlarmLevelValue({ search, level }: { search: AlarmSearch & AlarmWindow; level: string }) {
  const { data } = useInfiniteQuery(infiniteQueryHistoricalAlarms({ ...search, alarmLevels: [level] }));
  return ` ${data?.pages[0]?.totalCount ?? '--'}`;
}

/** The alarms of the last three days. */
export function NewAlarmHistory() {
  const [org, pickOrg, isOrgPending] = useOrg();
  const [level, setLevel] = useState<string>();
  const today = useToday();
  const search = org && { orgNo: org.orgNo, orgType: org.orgType, ...lastThreeDays(today) };
  const query = useInfiniteQuery({
    ...withSkipInfinite(infiniteQueryHistoricalAlarms)(search ? { ...search, alarmLevels: level ? [level] : undefined } : skipToken),
    select: distinctAlarms,
  });
  const renderEmpty = ({ isLoading }: PagingQuery) => (
    <Fallback className="m-1.5 min-h-80 grow-0 rounded-lg bg-card">
      <FallbackResponse isPending={isLoading || isOrgPending} error={query.error} title="没有数据" onRetry={() => void query.refetch()} />
    </Fallback>
  );
  return (
    <View className="flex-1">
      <HistoryOrgRow name={org?.orgName} onPress={pickOrg} />
      <VirtualList
        {...getPagingListProps(query, { renderEmpty })}
        data={query.data}
        keyExtractor={({ soeid }) => soeid}
        renderItem={({ item, index }) => <Item {...itemPropsOf(item)} indexSpacing={index} />}
        ListHeaderComponent={
          search && (
            <AlarmLevelStatusBar
              value={level}
              onValueChange={setLevel}
              tint="33"
              renderCount={counted => <AlarmLevelValue search={search} level={counted} />}
            />
          )
        }
      />
    </View>
  );
}
