import '../global.css';
import { router, Slot } from 'expo-router';
import { useEffect } from 'react';
import { Platform } from 'react-native';

export function RootLayout() {
  useStampFirstPage();
  return <Slot />;
}

/**
 * The browser's first history entry is stored before its routes have keys, so going back to it
 * would build the screen anew. Writing the address once more, after the first frame, mends that.
 */
function useStampFirstPage() {
  useEffect(() => {
    if (Platform.OS !== 'web') return;
    const timer = setTimeout(() => router.setParams({}), 0);
    return () => clearTimeout(timer);
  }, []);
}
