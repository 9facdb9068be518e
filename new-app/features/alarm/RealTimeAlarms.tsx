import { skipToken, useInfiniteQuery, type UseInfiniteQueryResult } from '@tanstack/react-query';
import { useLocalSearchParams } from 'expo-router';
import type { RefObject } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { call } from '~/core/api/call';
import { useMeantRows } from '~/core/device/secondTap';
import { FilteredList } from '~/core/paging/FilteredList';
import { renderPagingListFooter } from '~/core/paging/getPagingListProps';
import type { PagingQuery } from '~/core/paging/pagedLoad';
import { withSkipInfinite } from '~/core/query/queryClient';
import { toArray } from '~/core/tools/basics';
import { useFunc } from '~/core/tools/reactHooks';
import { Button } from '~/core/ui/Button';

import { useRouteFilter } from './alarmFilterState';
import { AlarmItemCard } from './AlarmItemCard';
import type { Alarm } from './alarmRecord';
import { postAlarmConfirm, postBatchAlarmConfirm, type AlarmSearch } from './endpoints';
import { distinctAlarms, infiniteQueryAlarms, queryAlarmsDate } from './queries';
import { useAlarmFilter } from './useAlarmFilter';
import { useConfirmation } from './useConfirmation';
import { assertSeen, isOpen, useSeen } from './useSeen';

type Params = Partial<Record<'orgNo' | 'appCode' | 'level' | 'processed' | 'devId' | 'pushed', string | string[]>>;

const first = (values?: string | string[]) => toArray(values)[0] || undefined;

const BAR_HEIGHT = 68;

interface ConfirmAllBarProps {
  search: AlarmSearch;
  query: UseInfiniteQueryResult<Alarm[]>;
  alarms: Alarm[];
  seen: RefObject<readonly Alarm[]>;
}

function ConfirmAllBar({ search, query, alarms, seen }: ConfirmAllBarProps) {
  const { bottom } = useSafeAreaInsets();
  const { orgNo, orgType, appCode, alarmLevels, devId, isProcessed } = search;
  // The service would confirm those of other devices and states, and of a page that has failed, too: nobody has seen them here.
  const ids = devId || isProcessed || query.error ? alarms.filter(isOpen).map(({ soeid }) => soeid) : undefined;
  async function confirmAll() {
    const before = seen.current;
    const { data = [], error } = ids ? { data: alarms } : await query.refetch();
    if (error) throw error;
    assertSeen(data, before);
    return ids ? call(postAlarmConfirm, ids) : call(postBatchAlarmConfirm, { orgNo, orgType, appCode, alarmLevels, ...queryAlarmsDate() });
  }
  const { confirm, isPending } = useConfirmation(confirmAll, '全部确认失败', () => '告警');
  return (
    <View
      className="absolute inset-x-0 bottom-0 justify-center border-t border-border bg-background px-4"
      style={{ height: BAR_HEIGHT + bottom, paddingBottom: bottom }}
    >
      <Button className="rounded-full" disabled={isPending || ids?.length === 0} onPress={() => confirm()}>
        {isPending ? '确认中...' : '全部确认'}
      </Button>
    </View>
  );
}

const RoomForBar = () => <View style={{ height: BAR_HEIGHT + useSafeAreaInsets().bottom + 12 }} />;

const renderFooter = (query: PagingQuery) => (
  <>
    {query.error ? renderPagingListFooter(query) : null}
    <RoomForBar />
  </>
);

function AlarmsToConfirm({ params }: { params: Params }) {
  const handed = useRouteFilter();
  const processed = first(params.processed);
  const filter = useAlarmFilter({
    principalOrgs: first(params.orgNo) ?? handed.org?.[0]?.id,
    appCodes: first(params.appCode),
    alarmLevel: params.level ? toArray(params.level) : undefined,
    processStatus: processed === 'true' || processed === 'false' ? processed : undefined,
  });
  const search = filter.search && { ...filter.search, devId: first(params.devId) };
  const query = useInfiniteQuery({ ...withSkipInfinite(infiniteQueryAlarms)(search ?? skipToken), select: distinctAlarms });
  const { confirm, isPending, latest } = useConfirmation(
    (soeid: string) => call(postAlarmConfirm, soeid),
    '告警确认失败',
    soeid => {
      const alarm = query.data?.find(one => one.soeid === soeid);
      return alarm ? `${alarm.devName} ${alarm.measureName}` : '';
    },
  );
  // Another alarm may have come under the finger, which nobody has read.
  const isMeant = useMeantRows(query.data?.map(({ soeid }) => soeid));
  const confirmMeant = useFunc((soeid: string) => isMeant(soeid) && confirm(soeid));
  const [seen, onShow] = useSeen(query.data);
  return (
    <FilteredList
      filter={filter}
      emptyText={filter.emptyText}
      query={query}
      keyOf={({ soeid }) => soeid}
      renderCard={alarm => <AlarmItemCard item={alarm} onConfirm={confirmMeant} isConfirming={isPending && latest === alarm.soeid} />}
      renderFooter={renderFooter}
      onShow={onShow}
    >
      {search && query.data?.length ? <ConfirmAllBar search={search} query={query} alarms={query.data} seen={seen} /> : null}
    </FilteredList>
  );
}

/** The current alarms. The parameters set the filter that it opens with, but for `devId`, which stays. A push begins it anew. */
export function RealTimeAlarms() {
  const params = useLocalSearchParams<Params>();
  return <AlarmsToConfirm key={first(params.pushed)} params={params} />;
}
