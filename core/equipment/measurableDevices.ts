import { delay, select, take } from 'typed-redux-saga';

import { call } from '~/core/api/call';
import type { Id } from '~/core/api/replyParts';
import type { AppDispatch, RootState } from '~/core/store/AppStore';
import { asyncThunkActionCreator } from '~/core/store/asyncTracking';
import { putThunk } from '~/core/store/tasks';

import { DeviceSelector } from './deviceHierarchy';
import { DeviceNodeType } from './deviceNode';
import { filterMeasurableDevice } from './endpoints';
import { MonitorDeviceSelectors, setMeasurable } from './monitorDevice';
import type { TransformDeviceRow } from './usePickDevice';

type Measurable = ReturnType<typeof MonitorDeviceSelectors.measurable>;

const REST_AFTER_FAILURE = 5000;

function unaskedEntities(state: RootState, treeviewName?: string) {
  const measurable = MonitorDeviceSelectors.measurable(state);
  return Object.keys(DeviceSelector.treeview(state, treeviewName)?.entity2Node ?? {}).filter(id => measurable[id] === undefined);
}

async function ask(dispatch: AppDispatch, filterDevs: readonly Id[]) {
  const found = await call(filterMeasurableDevice, { filterDevs });
  return dispatch(setMeasurable(Object.fromEntries([...filterDevs.map(id => [id, false]), ...found.map(id => [id, true])])));
}

/** Learns, of the entities that are loaded of a tree, which have real-time measurements. */
export const loadDeviceTreeMeasureable = asyncThunkActionCreator(
  (treeviewName?: string) => (dispatch, getState) => {
    const unasked = unaskedEntities(getState(), treeviewName);
    return unasked.length ? ask(dispatch, unasked) : undefined;
  },
  { name: 'monitor-device/measurable' },
);

/** Disables every row that is not known to have measurements. A group carries its owner's entity, but is no device. */
export const onlyMeasurable =
  (measurable: Measurable): TransformDeviceRow =>
  row =>
    (row.data?.type === DeviceNodeType.NORMAL && measurable[row.data.entityId]) || { ...row, disabled: true };

/** An endless task: asks about each level of the tree as it is opened, and tells of each answer. */
export function* followMeasurable(treeviewName: string, told: Measurable, tell: (measurable: Measurable) => void) {
  while (true) {
    const measurable = yield* select(MonitorDeviceSelectors.measurable);
    if (measurable !== told) tell((told = measurable));
    try {
      const answer = yield* putThunk(loadDeviceTreeMeasureable(treeviewName));
      if (!answer) yield* take('*');
    } catch {
      yield* delay(REST_AFTER_FAILURE);
    }
  }
}
