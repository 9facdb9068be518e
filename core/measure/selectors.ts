import type { RootState } from '~/core/store/AppStore';
import type { MeasureConfig } from '~/core/store/measure';
import type { RequestState } from '~/core/store/requestState';
import type { Id } from '~/core/store/resource/archive';

// Without a device each of them gives nothing.

export const selectDeviceMeasureValues = ({ measure }: RootState, deviceId?: Id) => measure.dev[deviceId ?? ''];

/** Every load brings new readings: whoever selects the bare value is drawn again only when that changes. */
export const selectDeviceMeasureValue = (state: RootState, deviceId: Id | undefined, tag: string) =>
  selectDeviceMeasureValues(state, deviceId)?.[tag]?.value;

export const selectDeviceMeasureTime = (state: RootState, deviceId: Id | undefined, tag: string) =>
  selectDeviceMeasureValues(state, deviceId)?.[tag]?.t;

export const selectDeviceMeasureConfig = ({ measure }: RootState, deviceId?: Id): MeasureConfig[] | undefined =>
  measure.devMeasureConfig[deviceId ?? ''];

export const getMonitorLoad = ({ measure }: RootState, deviceId?: Id): RequestState | undefined => measure.monitorLoad[deviceId ?? ''];

export const selectDeviceMonitorRequesting = (state: RootState, deviceId?: Id) => getMonitorLoad(state, deviceId)?.isRequesting;

export const selectDeviceMonitorRequestSuccessTime = (state: RootState, deviceId?: Id) => getMonitorLoad(state, deviceId)?.lastSuccessTime;

const POLLED_KINDS: unknown[] = ['Analog', 'Cumulant', 'UnibitMeasurement'];

/** The tags of the device's own measured points, and after them the usual ones. */
export const selectPolledTags = (state: RootState, deviceId: Id, usual: readonly string[]) => {
  const own = selectDeviceMeasureConfig(state, deviceId)?.filter(({ className }) => POLLED_KINDS.includes(className)) ?? [];
  return [...new Set([...own.map(({ measureTag }) => measureTag), ...usual])];
};
