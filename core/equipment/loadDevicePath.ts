import type { UnknownAction } from '@reduxjs/toolkit';
import { putResolve, select } from 'typed-redux-saga';

import { asNoticeError } from '~/core/errors/errorWording';

import { DeviceSelector, loadDeviceHierarchy } from './deviceHierarchy';
import type { Id } from './endpoints';

/** Loads level after level until the last of these entities is in the tree, or as far as the service leads. */
export function* loadDevicePath(treeviewName: string, entityIds: readonly Id[]) {
  let last: { key: string; reason?: string } | undefined;
  while (true) {
    const key = yield* select(DeviceSelector.lackingNodeKey, treeviewName, entityIds);
    if (key === undefined) return;
    if (key === last?.key) throw asNoticeError(new Error(`Cant resolve device hierarchy on key ${key}`), last.reason);
    // The types know only plain actions; the store gives back how the load has ended.
    const ended: UnknownAction = yield* putResolve(loadDeviceHierarchy({ treeviewName, key }) as unknown as UnknownAction);
    last = { key, reason: loadDeviceHierarchy.rejected.match(ended) ? ended.error.prettyMessage : undefined };
  }
}
