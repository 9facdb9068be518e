/*
 * Chooses a device path for a monitor key that has none yet. The root bay is tried first, and the
 * tree is searched for a leaf only if that gives no path; the result is stored through
 * setMonitorDevice.
 */
import { call, put, race, select, take } from 'typed-redux-saga';

import type { RootState } from '~/core/store/AppStore';
import { putThunk } from '~/core/store/tasks';

import { DeviceSelector } from './deviceHierarchy';
import { DeviceNodeType, type DeviceNode } from './deviceNode';
import { findDeviceNode } from './deviceNodeIter';
import { getDeviceTreeNodePath, getRootBay } from './legacy/DeviceActions';
import { MonitorDeviceSelectors, setMonitorDevice, type MonitorDevice } from './monitorDevice';

export const asMonitorDevice = ({ entityId, name, className }: DeviceNode): MonitorDevice => ({
  id: entityId,
  name: name ?? '',
  className,
});

/**
 * A failure of either request ends here as undefined, which sends findDefaultPath on to the tree's
 * leaves.
 */
function* findRootBayPath(treeViewName: string) {
  try {
    const bay = yield* putThunk(getRootBay());
    const path = bay && (yield* putThunk(getDeviceTreeNodePath(bay.id, { treeViewName })));
    // A node without a deviceId stays in the path with '' as its id, so no level is lost.
    return path?.map(({ deviceId = '', name = '', className = '' }): MonitorDevice => ({ id: deviceId, name, className }));
  } catch {
    // Not every tree has the root bay in it.
    return undefined;
  }
}

function* findLeafPath(treeviewName: string) {
  const node = yield* putThunk(findDeviceNode(({ leaf, type }) => leaf && type === DeviceNodeType.NORMAL, treeviewName));
  return node && (yield* select(DeviceSelector.nodePath, treeviewName, node.key)).map(asMonitorDevice);
}

function* findDefaultPath(treeviewName: string) {
  return (yield* findRootBayPath(treeviewName)) ?? (yield* findLeafPath(treeviewName));
}

/** Gives a key that has no device the root bay, or else the tree's first device, unless one is set meanwhile. */
export function* prepareMonitorDevice(monitorKey: string, treeviewName: string) {
  if (yield* select((state: RootState) => MonitorDeviceSelectors.currentDevicePath(state, monitorKey))) return;
  // If the action arrives first, the race cancels the search and path stays undefined, so the put
  // below cannot overwrite the device just set.
  const { path } = yield* race({ path: call(findDefaultPath, treeviewName), set: take(setMonitorDevice) });
  if (path) yield* put(setMonitorDevice(monitorKey, path));
}
