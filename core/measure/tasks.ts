import { call, put, select } from 'typed-redux-saga';

import { call as callEndpoint } from '~/core/api/call';
import { getDeviceMeasureValue } from '~/core/api/legacy/getDeviceMeasureValue';
import type { Measurements } from '~/core/api/legacy/MeasureRequest';
import { DEV_MEASURE, DEV_MEASURE_CONFIG, DEV_MONITOR } from '~/core/store/measure';
import type { Id } from '~/core/store/resource/archive';
import { byId } from '~/core/tools/byId';

import { getMeasureConfig } from './endpoints';
import { MonitorMeasureItemMap } from './monitorMeasures';
import { selectDeviceMeasureConfig, selectDeviceMonitorRequesting, selectPolledTags } from './selectors';

/** The tags to load: at once, later, or as a task. */
export type MeasureKeys = string[] | Promise<string[]> | Generator<unknown, string[]>;

export function* loadDeviceMeasureConfig(devId: Id) {
  const records = yield* call(() => callEndpoint(getMeasureConfig, { devId }));
  yield* put({ type: DEV_MEASURE_CONFIG, devId, records });
}

/** The device's own tags and the standard ones. Its configuration is loaded once, and again with `refresh`. */
export function* getDeviceConfigMeasureKeys(deviceId: Id, refresh = false) {
  if (refresh || !(yield* select(selectDeviceMeasureConfig, deviceId))) yield* loadDeviceMeasureConfig(deviceId);
  return yield* select(selectPolledTags, deviceId, Object.keys(MonitorMeasureItemMap));
}

/** One load of current values, unless one runs. Its failure is kept in the store; however it ends, the requesting mark is cleared. */
export function* loadDeviceMeasureValue(devId: Id, getKeys: () => MeasureKeys) {
  if (yield* select(selectDeviceMonitorRequesting, devId)) return;
  let error: unknown;
  try {
    yield* put({ type: DEV_MONITOR, devId, isRequesting: true });
    // The runner takes each of the three forms; its types know but one at a time.
    const tags = yield* call(getKeys as () => Promise<string[]>);
    const record: Measurements = byId();
    for (const { deviceId, measureKey, value = null, t } of yield* call(getDeviceMeasureValue, devId, tags)) {
      (record[deviceId] ??= {})[measureKey] = { value, t };
    }
    yield* put({ type: DEV_MEASURE, record });
  } catch (failure) {
    error = failure;
  } finally {
    yield* put({ type: DEV_MONITOR, devId, error });
  }
}
