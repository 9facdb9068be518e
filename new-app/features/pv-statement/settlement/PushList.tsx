import { useSuspenseQuery } from '@tanstack/react-query';
import { useMemo } from 'react';
import { View } from 'react-native';

import { VirtualList } from '~/core/list/VirtualList';
import { renderPagingListEmpty, renderPagingListRefreshControl } from '~/core/paging/getPagingListProps';
import { cn } from '~/core/ui/cn';
import { Text } from '~/core/ui/Text';

import { Panel, useListLayout } from '../controls/Page';
import { PeriodSelect, type PeriodProps } from '../controls/PeriodSelect';
import { monthOf } from '../months';
import { querySettlementList } from '../queries';
import type { PVSettlement } from '../records';
import { recordsOf } from './rows';

const PUSHED = '30';

const renderRecord = ({ item: { orgName, hh, status, statusName } }: { item: PVSettlement }) => (
  <Panel className="flex-row items-center">
    <View className="flex-1 gap-1">
      <Text className="text-lg">{orgName}</Text>
      <Text className="text-sm text-muted-foreground">{`户号: ${hh}`}</Text>
    </View>
    <Text className={cn('rounded-sm px-2 py-1 text-sm', status === PUSHED ? 'bg-primary/10 text-primary' : 'bg-muted text-label')}>
      {statusName}
    </Text>
  </Panel>
);

/** Whether each of a month's records has been pushed to its customer. */
export function PushList({ focus, ...period }: PeriodProps & { focus: string | undefined }) {
  const query = useSuspenseQuery(querySettlementList(monthOf(period.date)));
  return (
    <VirtualList
      data={useMemo(() => recordsOf(query.data, focus), [query.data, focus])}
      renderItem={renderRecord}
      refreshControl={renderPagingListRefreshControl(query)}
      ListHeaderComponent={<PeriodSelect size="lg" {...period} />}
      ListEmptyComponent={renderPagingListEmpty(query)}
      {...useListLayout()}
    />
  );
}
