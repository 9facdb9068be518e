import { createAction, createReducer } from '@reduxjs/toolkit';

import type { Id } from '~/core/api/replyParts';
import type { ReduxModule, RootState } from '~/core/store/AppStore';
import { resetReducer } from '~/core/store/resetReducer';
import { byId } from '~/core/tools/byId';

/** Under this key the general monitor screens keep their device. */
export const DefaultMonitorKey = '#Default';

export interface MonitorDevice {
  id: Id;
  name: string;
  className: string;
}

/** From the top of the tree down to the device that is watched. */
export type MonitorDevicePath = readonly MonitorDevice[];

interface MonitorDeviceState {
  current: Record<string, MonitorDevicePath | undefined>;
  /** By entity id, whether it has real-time measurements; absent while nobody has asked. */
  measurable: Record<string, boolean | undefined>;
}

declare module '~/core/store/AppStore' {
  interface RootState {
    'monitor-device': MonitorDeviceState;
  }
}

type Path = MonitorDevice | MonitorDevicePath;

/** Takes the key of a monitor screen and a path, or the path alone. */
export const setMonitorDevice = createAction(
  'monitor-device/SET_DEVICE',
  (...args: [path: Path] | [key: string | undefined, path: Path]) => {
    const [key, path] = args.length === 1 ? [undefined, ...args] : args;
    return { payload: [path].flat() as MonitorDevicePath, meta: { key: key || DefaultMonitorKey } };
  },
);

export const setMeasurable = createAction<Record<string, boolean>>('monitor-device/MEASURABLE');

const reducer = createReducer<MonitorDeviceState>({ current: byId(), measurable: byId() }, builder =>
  builder
    .addCase(setMonitorDevice, ({ current }, { payload, meta: { key } }) => void (current[key] = [...payload]))
    .addCase(setMeasurable, ({ measurable }, { payload }) => void Object.assign(measurable, payload)),
);

/** Which device each monitor screen watches. */
export const monitorDeviceModule: ReduxModule = {
  namespace: 'monitor-device',
  reducer: resetReducer(reducer, { onClear: false }),
  ofUser: true,
  persist: { key: 'monitor/device', version: 3, whitelist: ['current'], migrate: { 3: () => undefined } },
};

type State = Pick<RootState, 'monitor-device'>;

export const MonitorDeviceSelectors = {
  root: (state: State) => state['monitor-device'],
  currentDevicePath: (state: State, key = DefaultMonitorKey) => state['monitor-device'].current[key],
  currentDeviceId: (state: State, key?: string) => MonitorDeviceSelectors.currentDevicePath(state, key)?.at(-1)?.id,
  measurable: (state: State) => state['monitor-device'].measurable,
};
