import { focusManager, onlineManager } from '@tanstack/react-query';

import { onAppState } from '~/core/device/appState';
import { onConnection } from '~/core/device/connection';

// By itself the cache listens to a browser's window, and hears nothing on a phone.
focusManager.setEventListener(setFocused => onAppState(activity => setFocused(activity === 'active')));
onlineManager.setEventListener(onConnection);

/** For a query that no screen takes from an earlier one, and that is read anew when the app or the network comes back. */
export const alwaysFresh = { gcTime: 0, refetchOnMount: 'always', refetchOnWindowFocus: true, refetchOnReconnect: true } as const;
