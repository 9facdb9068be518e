import { addNetworkStateListener, getNetworkStateAsync } from 'expo-network';

/** Reports each time the device gains or loses its network; the returned function ends that. */
export function onConnection(listener: (isConnected: boolean) => void) {
  const subscription = addNetworkStateListener(({ isConnected = true }) => listener(isConnected));
  return () => subscription.remove();
}

/** Whether the device has a network just now; yes where it can't tell. */
export async function isConnected() {
  try {
    return (await getNetworkStateAsync()).isConnected ?? true;
  } catch {
    return true;
  }
}

/** Waits for a network, unless there is one. */
export async function whenConnected() {
  if (await isConnected()) return;
  await new Promise<void>(resolve => {
    const stop = onConnection(isThere => {
      if (!isThere) return;
      stop();
      resolve();
    });
  });
}
