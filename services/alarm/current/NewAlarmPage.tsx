import { useQueryClient, useSuspenseInfiniteQuery, useSuspenseQuery } from '@tanstack/react-query';
import type { Ref } from 'react';

import { call } from '~/core/api/call';
import { CustomRefreshControl } from '~/core/kit/CustomRefreshControl';
import { getPagingListProps } from '~/core/paging/getPagingListProps';
import { queryOrg } from '~/core/people/queries';
import { useSession } from '~/core/session/Session';
import { afterWrite } from '~/core/state/afterWrite';
import { BoundaryWithQueryErrorReset } from '~/core/ui/Boundary';
import type { NormalizedFilter } from '~/new-app/features/alarm/alarmFilterState';
import { postBatchAlarmConfirm } from '~/new-app/features/alarm/endpoints';
import { allAlarms, infiniteQueryAlarms, invalidateAlarms, queryAlarmsDate } from '~/new-app/features/alarm/queries';

import { useAlarmCount } from '../useAlarmCount';
import { AlarmList, type AlarmsOnShow } from './AlarmList';
import { AlarmListWithFilter } from './AlarmListWithFilter';

function AlarmsOfOrg({ orgNo, filter, list }: { orgNo: string; filter: NormalizedFilter; list: Ref<AlarmsOnShow> }) {
  const { orgType } = useSuspenseQuery(queryOrg(orgNo)).data;
  const search = { orgNo, orgType, isProcessed: filter.processed, alarmLevels: filter.eventLevel?.map(String) };
  const query = useSuspenseInfiniteQuery({ ...infiniteQueryAlarms(search), select: allAlarms });
  const { refetch: recount } = useAlarmCount();
  const refresh = () => void Promise.all([query.refetch(), recount()]);
  const refreshControl = <CustomRefreshControl loading={query.isRefetching} error={query.error} onRefresh={refresh} />;
  const reread = async () => (await query.refetch({ throwOnError: true })).data!;
  return <AlarmList ref={list} reread={reread} {...getPagingListProps(query)} refreshControl={refreshControl} data={query.data} />;
}

/** The server filters, for one organisation at a time. */
export function NewAlarmPage() {
  const queryClient = useQueryClient();
  const session = useSession();
  if (!session) return null;
  const confirmAll = async () => {
    const { orgNo, orgType } = await queryClient.ensureQueryData(queryOrg(session.orgNo));
    await afterWrite(call(postBatchAlarmConfirm, { orgNo, orgType, ...queryAlarmsDate() }), () => void invalidateAlarms(queryClient));
  };
  return (
    <AlarmListWithFilter confirmAll={confirmAll}>
      {(filter, list) => {
        const orgNo = filter.org?.[0]?.id ?? session.orgNo;
        return (
          <BoundaryWithQueryErrorReset resetOn={[orgNo]}>
            <AlarmsOfOrg orgNo={orgNo} filter={filter} list={list} />
          </BoundaryWithQueryErrorReset>
        );
      }}
    </AlarmListWithFilter>
  );
}
