import { useInfiniteQuery } from '@tanstack/react-query';
import { sumBy } from 'es-toolkit';

import { call } from '~/core/api/call';
import { rowCountOf } from '~/core/api/rowCount';
import { pagedLoadOf } from '~/core/paging/pagedLoad';
import { usePagingListProps } from '~/core/paging/usePagingListProps';
import { afterWrite } from '~/core/state/afterWrite';
import type { NormalizedFilter } from '~/new-app/features/alarm/alarmFilterState';

import { currentAlarms } from '../currentAlarms';
import { confirmCurrentAlarms, type CurrentAlarm } from '../endpoints';
import { AlarmList } from './AlarmList';
import { AlarmListWithFilter } from './AlarmListWithFilter';

const passes = (alarm: CurrentAlarm, { processed, eventLevel, org }: NormalizedFilter) =>
  (processed === undefined || alarm.isProcessed === processed) &&
  (!eventLevel || eventLevel.some(level => level === alarm.eventLevel)) &&
  (!org || org.some(({ id }) => id === alarm.orgNo));

/** The server knows nothing of the filter: it narrows what has been loaded. */
export function LegacyAlarmPage() {
  const query = useInfiniteQuery(currentAlarms);
  const pages = query.data?.pages.map(page => page.list);
  const list = usePagingListProps({
    ...pagedLoadOf(query),
    data: pages?.flat(),
    pages: pages?.length,
    count: sumBy(pages ?? [], rowCountOf),
  });
  const confirmAll = () => afterWrite(call(confirmCurrentAlarms), () => void query.refetch());
  const reread = async () => (await query.refetch({ throwOnError: true })).data!.pages.flatMap(page => page.list);
  return (
    <AlarmListWithFilter severalOrgs confirmAll={confirmAll}>
      {(filter, ref) => {
        const narrow = (alarms: readonly CurrentAlarm[]) => alarms.filter(alarm => passes(alarm, filter));
        return <AlarmList ref={ref} reread={async () => narrow(await reread())} {...list} data={narrow(list.data ?? [])} />;
      }}
    </AlarmListWithFilter>
  );
}
