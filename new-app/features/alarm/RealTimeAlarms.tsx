import { skipToken, useInfiniteQuery } from '@tanstack/react-query';
import { useLocalSearchParams } from 'expo-router';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { call } from '~/core/api/call';
import { useMeantRows } from '~/core/device/secondTap';
import { FilteredList } from '~/core/paging/FilteredList';
import { withSkipInfinite } from '~/core/query/queryClient';
import { toArray } from '~/core/tools/basics';
import { useFunc } from '~/core/tools/reactHooks';
import { Button } from '~/core/ui/Button';

import { useRouteFilter } from './alarmFilterState';
import { AlarmItemCard } from './AlarmItemCard';
import type { Alarm } from './alarmRecord';
import { postAlarmConfirm, postBatchAlarmConfirm, type AlarmSearch } from './endpoints';
import { followConfirmation } from './followConfirmation';
import { distinctAlarms, infiniteQueryAlarms, queryAlarmsDate } from './queries';
import { useAlarmFilter } from './useAlarmFilter';
import { useConfirmation } from './useConfirmation';

type Params = Partial<Record<'orgNo' | 'appCode' | 'level' | 'processed' | 'devId', string | string[]>>;

const first = (values?: string | string[]) => toArray(values)[0] || undefined;

const BAR_HEIGHT = 68;

function ConfirmAllBar({ search, alarms }: { search: AlarmSearch; alarms: Alarm[] }) {
  const { bottom } = useSafeAreaInsets();
  const { orgNo, orgType, appCode, alarmLevels, devId } = search;
  // The service can't confirm by device: it would take all alarms of the enterprise, which nobody has seen here.
  const ids = devId ? alarms.filter(({ isProcessed }) => !isProcessed).map(({ soeid }) => soeid) : undefined;
  const { confirm, isPending } = useConfirmation(
    () => (ids ? call(postAlarmConfirm, ids) : call(postBatchAlarmConfirm, { orgNo, orgType, appCode, alarmLevels, ...queryAlarmsDate() })),
    '全部确认失败',
    () => '告警',
  );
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

/** The current alarms. The parameters set the filter that it opens with, but for `devId`, which stays. */
export function RealTimeAlarms() {
  const params = useLocalSearchParams<Params>();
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
    followConfirmation,
  );
  // Another alarm may have come under the finger, which nobody has read.
  const isMeant = useMeantRows(query.data?.map(({ soeid }) => soeid));
  const confirmMeant = useFunc((soeid: string) => isMeant(soeid) && confirm(soeid));
  return (
    <FilteredList
      filter={filter}
      emptyText={filter.emptyText}
      query={query}
      keyOf={({ soeid }) => soeid}
      renderCard={alarm => <AlarmItemCard item={alarm} onConfirm={confirmMeant} isConfirming={isPending && latest === alarm.soeid} />}
      renderFooter={() => <RoomForBar />}
    >
      {search && query.data?.length ? <ConfirmAllBar search={search} alarms={query.data} /> : null}
    </FilteredList>
  );
}
