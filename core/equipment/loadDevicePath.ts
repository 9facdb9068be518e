import { select } from 'typed-redux-saga';

import type { Id } from '~/core/api/replyParts';
import { asNoticeError } from '~/core/errors/errorWording';
import { putThunk } from '~/core/store/tasks';

import { DeviceSelector, loadDeviceHierarchy } from './deviceHierarchy';

/** Loads level after level until the last of these entities is in the tree, or as far as the service leads. */
export function* loadDevicePath(treeviewName: string, entityIds: readonly Id[]) {
  let last: { key: string; reason?: string } | undefined;
  while (true) {
    const key = yield* select(DeviceSelector.lackingNodeKey, treeviewName, entityIds);
    if (key === undefined) return;
    if (key === last?.key) throw asNoticeError(new Error(`Cant resolve device hierarchy on key ${key}`), last.reason);
    const ended = yield* putThunk(loadDeviceHierarchy({ treeviewName, key }));
    last = { key, reason: loadDeviceHierarchy.rejected.match(ended) ? ended.error.prettyMessage : undefined };
  }
}
