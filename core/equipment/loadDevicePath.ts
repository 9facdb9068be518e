import { range } from 'es-toolkit';
import type { Task } from 'redux-saga';
import { all, call, fork, join, select, type SagaGenerator } from 'typed-redux-saga';

import type { Id } from '~/core/api/replyParts';
import { asNoticeError } from '~/core/errors/errorWording';
import { putThunk } from '~/core/store/tasks';

import { DeviceSelector, loadDeviceHierarchy } from './deviceHierarchy';

/** A browser keeps only six connections to one server. */
const AT_ONCE = 4;

/** Loads the children of a node; gives why it has failed, if that can be told. */
type Load = (treeviewName: string, key: string) => SagaGenerator<string | undefined>;

function* loadNode(treeviewName: string, key: string) {
  const ended = yield* putThunk(loadDeviceHierarchy({ treeviewName, key }));
  return loadDeviceHierarchy.rejected.match(ended) ? ended.error.prettyMessage : undefined;
}

/** Loads level after level until the last of these entities is in the tree, or as far as the service leads. */
export function* loadDevicePath(treeviewName: string, entityIds: readonly Id[], load: Load = loadNode) {
  let last: { key: string; reason?: string } | undefined;
  while (true) {
    const key = yield* select(DeviceSelector.lackingNodeKey, treeviewName, entityIds);
    if (key === undefined) return;
    if (key === last?.key) throw asNoticeError(new Error(`Cant resolve device hierarchy on key ${key}`), last.reason);
    last = { key, reason: yield* load(treeviewName, key) };
  }
}

/** The same for several devices, a few at a time. What stands on the way to more than one is asked for once. */
export function* loadDevicePaths(treeviewName: string, paths: readonly (readonly Id[])[], onFailure: (error: unknown) => void) {
  const loads = new Map<string, Task>();
  function* loadOnce(_: string, key: string) {
    const task = loads.get(key) ?? (yield* fork(loadNode, treeviewName, key));
    loads.set(key, task);
    return (yield* join(task)) as string | undefined;
  }
  const waiting = paths.values();
  function* work() {
    for (const path of waiting) {
      try {
        yield* loadDevicePath(treeviewName, path, loadOnce);
      } catch (error) {
        onFailure(error);
      }
    }
  }
  yield* all(range(AT_ONCE).map(() => call(work)));
}
