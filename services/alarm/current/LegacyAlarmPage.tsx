import { call } from '~/core/api/call';
import { usePagingListSWR } from '~/core/paging/usePagingSWR';
import { afterWrite } from '~/core/state/afterWrite';
import type { NormalizedFilter } from '~/new-app/features/alarm/alarmFilterState';

import { ALARM_QUERY_LIMIT, confirmCurrentAlarms, currentAlarmPage, type CurrentAlarm } from '../endpoints';
import { useAlarmCount } from '../useAlarmCount';
import { AlarmList } from './AlarmList';
import { AlarmListWithFilter } from './AlarmListWithFilter';

const passes = (alarm: CurrentAlarm, { processed, eventLevel, org }: NormalizedFilter) =>
  (processed === undefined || alarm.isProcessed === processed) &&
  (!eventLevel || eventLevel.some(level => level === alarm.eventLevel)) &&
  (!org || org.some(({ id }) => id === alarm.orgNo));

/** The server knows nothing of the filter: it narrows what has been loaded. */
export function LegacyAlarmPage() {
  const { refetch: recount } = useAlarmCount();
  const [list, { mutate }] = usePagingListSWR(currentAlarmPage, ({ pageIndex }) => pageIndex, {
    limit: ALARM_QUERY_LIMIT,
    flatten: page => page.list,
    onRefresh: () => void recount(),
  });
  const confirmAll = () =>
    afterWrite(call(confirmCurrentAlarms), () => {
      void mutate();
      void recount();
    });
  return (
    <AlarmListWithFilter severalOrgs confirmAll={confirmAll}>
      {filter => <AlarmList {...list} data={list.data?.filter(alarm => passes(alarm, filter))} />}
    </AlarmListWithFilter>
  );
}
