import { skipToken, useQuery } from '@tanstack/react-query';
import { useIsFocused } from 'expo-router';
import { useState } from 'react';
import type { ImageSourcePropType } from 'react-native';

import { getDeviceMeasureValue } from '~/core/api/legacy/getDeviceMeasureValue';
import type { Id } from '~/core/api/replyParts';
import { VirtualList } from '~/core/list/VirtualList';
import { AuthSelector } from '~/core/login/auth';
import { POLLING_INTERVAL } from '~/core/measure/useQuietPolling';
import { usePagingListSWR } from '~/core/paging/usePagingSWR';
import { useAppSelector } from '~/core/store/hooks';
import { byId } from '~/core/tools/byId';

import { getDevicesByClass } from '../endpoints';
import { cardTags, DeviceMonitor, type CardValues } from './DeviceMonitor';

export const NO_ROOM = '请先选择配电房';

/** By device, and without the times: the cache keeps the record of a device whose values stay, and its card is not drawn again. */
async function loadValues(ids: number[]) {
  const values = byId<CardValues>();
  for (const { deviceId, measureKey, value } of await getDeviceMeasureValue(ids, cardTags)) (values[deviceId] ??= {})[measureKey] = value;
  return values;
}

/** The values that came last; they stay while a further page's are on their way, and when a load fails. */
function useCardValues(ids: number[], isPolling: boolean) {
  const { data } = useQuery({
    queryKey: ['getSwitchRoomChildrenMeasureValue', ...ids],
    queryFn: ids.length ? () => loadValues(ids) : skipToken,
    refetchInterval: isPolling && POLLING_INTERVAL,
  });
  const [last, setLast] = useState(data);
  if (data && data !== last) setLast(data);
  return last;
}

interface SubDeviceMonitorListProps {
  /** The room. */
  parentDeviceId?: Id;
  className: string;
  headSource: ImageSourcePropType;
  /** Its tab is the one that shows. */
  active: boolean;
}

/** The devices of one class in a room, each with its live values. */
export function SubDeviceMonitorList({ parentDeviceId: parentId, className, headSource, active }: SubDeviceMonitorListProps) {
  const userName = useAppSelector(state => AuthSelector.user(state)?.userNo);
  const [list] = usePagingListSWR(
    getDevicesByClass,
    ({ pageIndex, limit }) =>
      parentId === undefined || !userName ? skipToken : { parentId, className, pageSize: limit, pageRequest: pageIndex, userName },
    { emptyText: parentId === undefined ? NO_ROOM : '没有数据' },
  );
  const isFocused = useIsFocused();
  const values = useCardValues(list.data?.map(({ id }) => id) ?? [], active && isFocused);
  return (
    <VirtualList
      {...list}
      extraData={values}
      keyExtractor={({ id }) => String(id)}
      renderItem={({ item }) => <DeviceMonitor item={item} headSource={headSource} values={values?.[item.id]} />}
    />
  );
}
