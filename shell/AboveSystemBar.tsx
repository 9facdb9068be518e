import type { ReactNode } from 'react';
import { Platform, View } from 'react-native';
import { SafeAreaProvider, useSafeAreaFrame, useSafeAreaInsets } from 'react-native-safe-area-context';

/** Android draws an app behind the system's own bar at the foot of the screen: a list's last row could not be touched there. */
export function AboveSystemBar({ children }: { children: ReactNode }) {
  const insets = useSafeAreaInsets();
  const frame = useSafeAreaFrame();
  if (Platform.OS === 'web') return children;
  const inside = { insets: { ...insets, bottom: 0 }, frame: { ...frame, height: frame.height - insets.bottom } };
  return (
    <View style={{ flex: 1, paddingBottom: insets.bottom, backgroundColor: 'white' }}>
      <SafeAreaProvider initialMetrics={inside}>{children}</SafeAreaProvider>
    </View>
  );
}
