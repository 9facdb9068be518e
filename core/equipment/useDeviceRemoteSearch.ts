import { call as run } from 'typed-redux-saga';

import { call } from '~/core/api/call';
import { notifyError, useMessageKey } from '~/core/kit/errorNotice';
import { AuthSelector } from '~/core/login/auth';
import { useRemoteSearch } from '~/core/pick/useRemoteSearch';
import type { RootState } from '~/core/store/AppStore';
import { useAppShallowEqualSelector, useAppStore } from '~/core/store/hooks';

import { DeviceSelector } from './deviceHierarchy';
import { searchDevice, type DeviceSearchResult } from './endpoints';
import { loadDevicePaths } from './loadDevicePath';

/**
 * Looks for names on the server, and loads the way to whatever is found, so that it appears in the tree.
 * Gives what `useRemoteSearch` gives; of the hits, those that are still out of the tree's reach.
 */
export function useDeviceRemoteSearch(treeviewName: string) {
  const { getState } = useAppStore();
  const messageKey = useMessageKey();
  const isOutOfReach = (state: RootState) => (device: DeviceSearchResult) =>
    DeviceSelector.lackingNodeKey(state, treeviewName, device.pathIds) !== undefined;

  const [search, hits, isSearching, failed] = useRemoteSearch<DeviceSearchResult>(function* (text, show) {
    const userName = AuthSelector.user(getState())?.userNo;
    if (!userName) return;
    const found = yield* run(() => call(searchDevice, { searchName: text, userName }));
    const pending = found.filter(isOutOfReach(getState()));
    show(pending);
    const ways = pending.map(({ pathIds }) => pathIds);
    // Without a connection all of them fail alike.
    yield* loadDevicePaths(treeviewName, ways, error => notifyError(error, { messageKey }));
  });
  const pending = useAppShallowEqualSelector(state => hits.filter(isOutOfReach(state)));
  return [search, pending, isSearching, failed] as const;
}
