import { addNetworkStateListener } from 'expo-network';

/** Reports each time the device gains or loses its network; the returned function ends that. */
export function onConnection(listener: (isConnected: boolean) => void) {
  const subscription = addNetworkStateListener(({ isConnected = true }) => listener(isConnected));
  return () => subscription.remove();
}
