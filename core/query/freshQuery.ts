import { focusManager, onlineManager, queryOptions } from '@tanstack/react-query';

import { queryOf, type Given } from '~/core/api/call';
import type { Endpoint } from '~/core/api/endpoint';
import { onAppState } from '~/core/device/appState';
import { onConnection } from '~/core/device/connection';

// By itself the cache listens to a browser's window, and hears nothing on a phone.
focusManager.setEventListener(setFocused => onAppState(activity => setFocused(activity === 'active')));
onlineManager.setEventListener(onConnection);

/**
 * A query that no screen takes from an earlier one, and that is read anew when the app or the network comes back. That is also while its user
 * is typing, and must then not end a login that has run out.
 */
export const freshQueryOf = <Args, Payload>(row: Endpoint<Args, Payload>, ...given: Given<Args>) =>
  queryOptions({
    ...queryOf({ ...row, background: true }, ...given),
    gcTime: 0,
    refetchOnMount: 'always',
    refetchOnWindowFocus: true,
    refetchOnReconnect: true,
  });
