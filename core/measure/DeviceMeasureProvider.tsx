import { createContext, use, useEffect, useMemo, useRef, useState, type ReactNode } from 'react';
import type { Task } from 'redux-saga';

import { assignPreventDefaultEvent, type Preventable } from '~/core/kit/assignPreventDefaultEvent';
import { DEV_MONITOR } from '~/core/store/measure';
import type { Id } from '~/core/store/resource/archive';
import { useRunSaga } from '~/core/store/tasks';
import { useFunc } from '~/core/tools/reactHooks';

import type { MeasureItem } from './measureItem';
import { getDeviceConfigMeasureKeys, loadDeviceMeasureValue, type MeasureKeys } from './tasks';
import { useQuietPolling } from './useQuietPolling';

interface DeviceMeasure {
  deviceId?: Id;
  /** The item whose curve is drawn. */
  activeMeasureItem?: MeasureItem;
  pressMeasureItem: (item: MeasureItem) => void;
  /** Loads now, and asks for the tags anew. */
  refresh: () => void;
}

export const DeviceMeasureContext = createContext<DeviceMeasure | undefined>(undefined);

export function useDeviceMeasureContext() {
  const context = use(DeviceMeasureContext);
  if (!context) throw new Error('try to use DeviceMeasureContext but not under DeviceMeasureProvider');
  return context;
}

export type MeasureItemPressEvent = { item: MeasureItem } & Preventable;

type GetMeasureKeys = (of: { deviceId: Id; refresh?: boolean }) => MeasureKeys;

/** For `getMeasureKeys`: the tags of the device's configuration, and the standard ones. */
export const configuredMeasureKeys: GetMeasureKeys = ({ deviceId, refresh }) => getDeviceConfigMeasureKeys(deviceId, refresh);

interface DeviceMeasureProviderProps {
  deviceId?: Id;
  getMeasureKeys: GetMeasureKeys;
  /** Unless it prevents the default, the item becomes the active one. */
  onMeasureItemPress?: (event: MeasureItemPressEvent) => void;
  polling?: boolean;
  /** In milliseconds. */
  pollingInterval?: number;
  defaultActiveMeasureItem?: MeasureItem;
  children?: ReactNode;
}

/** Keeps the values of one device fresh in the store, for the views inside. */
export function DeviceMeasureProvider({
  deviceId,
  getMeasureKeys,
  onMeasureItemPress,
  polling = true,
  pollingInterval,
  defaultActiveMeasureItem,
  children,
}: DeviceMeasureProviderProps) {
  const runSaga = useRunSaga();
  const load = useFunc((id: Id, refresh?: boolean) => loadDeviceMeasureValue(id, () => getMeasureKeys({ deviceId: id, refresh })));

  // Cancelled on the spot, a load has cleared its requesting mark before the next one looks at it.
  const own = useRef<Task>(undefined);
  const loadNow = useFunc((id: Id | undefined, refresh?: boolean) => {
    own.current?.cancel();
    own.current = id === undefined ? undefined : runSaga(load, id, refresh);
  });
  useEffect(() => {
    loadNow(deviceId);
    return () => loadNow(undefined);
  }, [loadNow, deviceId]);
  const refresh = useFunc(() => loadNow(deviceId, true));
  useQuietPolling({ subject: polling ? deviceId : undefined, activity: DEV_MONITOR, interval: pollingInterval, poll: load });

  const [activeMeasureItem, setActive] = useState(defaultActiveMeasureItem);
  const pressMeasureItem = useFunc((item: MeasureItem) => {
    const event = assignPreventDefaultEvent({ item });
    onMeasureItemPress?.(event);
    if (!event.defaultPrevented) setActive(active => (active?.key === item.key && active.name === item.name ? active : item));
  });

  const value = useMemo(
    () => ({ deviceId, activeMeasureItem, pressMeasureItem, refresh }),
    [deviceId, activeMeasureItem, pressMeasureItem, refresh],
  );
  return <DeviceMeasureContext value={value}>{children}</DeviceMeasureContext>;
}
