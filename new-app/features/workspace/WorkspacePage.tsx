/*
 * Shows a card for the alarms and one for each kind of order that the user may open.
 * `WorkspacePage` holds the chosen station and passes it to `Items`, which loads the latest times
 * of all order kinds in one request, while each `OrderItem` loads its own count. The cards
 * register their refetch functions with `RefreshProvider`, whose control drives the pull to
 * refresh, so they are rendered inside it.
 */
import { skipToken, useQuery } from '@tanstack/react-query';
import { router } from 'expo-router';
import { useState } from 'react';
import { Image, ScrollView } from 'react-native';

import { queryOf } from '~/core/api/call';
import { CustomRefreshControl } from '~/core/kit/CustomRefreshControl';
import { useAuthority } from '~/core/people/useAuthority';
import { withSkip } from '~/core/query/queryClient';
import { RefreshProvider, useRefreshRegister } from '~/core/query/RefreshProvider';
import { cn } from '~/core/ui/cn';
import { Text } from '~/core/ui/Text';
import type { PVStation } from '~/new-app/features/pv-tasks/endpoints';
import { PVStationSelect } from '~/new-app/features/pv-tasks/PVStationSelect';
import { Alarm } from '~/new-app/main/entrypoints';

import { AlarmCard, AlarmItem } from './AlarmItem';
import { getTasksInfo } from './endpoints';
import { orderKinds, type OrderKind } from './orderKinds';
import { WorkspaceCard } from './WorkspaceCard';

const queryTasksInfo = withSkip((orgNo?: string) => queryOf(getTasksInfo, orgNo));

function OrderItem({
  kind: { entrypoint, icon, useCount },
  stationId,
  time,
}: {
  kind: OrderKind;
  stationId?: string;
  time?: string | null;
}) {
  // `useCount` is a different hook for each kind. The list keys its items by `modelType`, so a
  // mounted item keeps its kind and its order of hooks.
  const { data: count, refetch } = useCount(stationId);
  useRefreshRegister(refetch);
  // The list opens for the same station that the count was asked for.
  const open = () => router.navigate({ pathname: entrypoint.route, params: stationId ? { stationId } : {} });
  return <WorkspaceCard icon={icon} name={entrypoint.name} count={count} time={time} onPress={open} />;
}

function Items({ station }: { station: PVStation | null }) {
  const { isAvailable } = useAuthority();
  // `||` and not `??`, so that an empty `subburo` counts as no organisation too.
  const orgNo = station?.subburo || undefined;
  // Asked without its organisation, the figures of all stations would pass for this one's.
  const isUnknown = station && !orgNo;
  // No station sends undefined and gets the times of all; a station with an organisation sends its
  // number; one without sends nothing, and its cards show no time. The order counts go by station
  // id and load in each case.
  const summary = useQuery(queryTasksInfo(isUnknown ? skipToken : orgNo));
  useRefreshRegister(summary.refetch, { onResume: true });
  // Undefined while the summary is loading, and also when the reply has no entry for this kind.
  const timeOf = ({ modelType }: OrderKind) => summary.data?.find(entry => entry.modelType === modelType)?.latestCreatedTime;
  return (
    <>
      {isAvailable(Alarm) && (isUnknown ? <AlarmCard /> : <AlarmItem orgNo={orgNo} />)}
      {orderKinds
        .filter(({ entrypoint }) => isAvailable(entrypoint))
        .map(kind => (
          <OrderItem key={kind.modelType} kind={kind} stationId={station?.id} time={timeOf(kind)} />
        ))}
    </>
  );
}

/** What waits to be done, at all PV stations or at one. */
export function WorkspacePage() {
  const [station, setStation] = useState<PVStation | null>(null);
  return (
    <RefreshProvider>
      {control => (
        <ScrollView refreshControl={<CustomRefreshControl {...control} />} contentContainerClassName="gap-3 p-3">
          <PVStationSelect
            variant="filter"
            value={station?.id}
            onChange={setStation}
            className="h-11 flex-row items-center gap-2 rounded-lg border border-border bg-white px-3"
          >
            <Text numberOfLines={1} className={cn('flex-1', !station && 'text-muted-foreground')}>
              {station?.name ?? '全部站点'}
            </Text>
            <Image source={require('../pv/img/ic_pick.png')} />
          </PVStationSelect>
          <Items station={station} />
        </ScrollView>
      )}
    </RefreshProvider>
  );
}
