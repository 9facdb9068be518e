/*
 * Lists the terminals as cards that can be filtered by status and lead to a detail page. The
 * filter starts from the status in the navigation parameters and hands its selection to the query,
 * so the cached list is narrowed without another request.
 */
import { useQuery } from '@tanstack/react-query';
import { router } from 'expo-router';
import { memo } from 'react';

import { useNavigationParam } from '~/core/navigation/navigation';
import { FilteredList } from '~/core/paging/FilteredList';
import { EquipmentCard } from '~/new-app/features/pdom/EquipmentCard';
import { useStatusFilter } from '~/new-app/features/pdom/useStatusFilter';

import type { TerminalInfo } from './endpoints';
import { SvgIcDevice } from './pictures';
import { queryTerminalList } from './queries';

/**
 * Serves both as the filter's label and as the text compared with a terminal's status, so it must
 * match the service's wording exactly.
 */
const OFFLINE = '离线';

const statuses = [
  { id: 'online', name: '正常' },
  { id: 'offline', name: OFFLINE },
];

const statusOf = ({ status }: TerminalInfo) => status;

/**
 * Memoised on the terminal, so a card whose terminal object is unchanged is not redrawn with the
 * list. The time is cut at the first dot: '10:20:30.0' shows as '10:20:30'. The id is encoded
 * because a slash in it would otherwise add a segment to the route.
 */
const DeviceCard = memo(function DeviceCard({ terminal }: { terminal: TerminalInfo }) {
  return (
    <EquipmentCard
      status={terminal.status}
      isAbnormal={terminal.status === OFFLINE}
      title={terminal.devName}
      Picture={SvgIcDevice}
      lines={[
        ['终端类型', terminal.protocol],
        ['最后通讯时间', terminal.lastReadTime?.split('.')[0]],
        ['所属企业', terminal.subburoName],
      ]}
      onPress={() => router.navigate(`/device-connectivity/${encodeURIComponent(terminal.devId)}`)}
    />
  );
});

export function DeviceConnectivityPage() {
  // The selection goes to the query; what is left in list are props for FilteredList.
  const { select, ...list } = useStatusFilter(statuses, statusOf, useNavigationParam('status'));
  const query = useQuery({ ...queryTerminalList({}), select });
  return (
    <FilteredList
      {...list}
      query={query}
      keyOf={({ devId }) => devId}
      renderCard={terminal => <DeviceCard terminal={terminal} />}
      drawDistance={140}
    />
  );
}
