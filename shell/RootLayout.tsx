import '../global.css';
import 'dayjs/locale/zh-cn';
import dayjs from 'dayjs';
import { router, Slot, usePathname, useSegments } from 'expo-router';
import { StatusBar } from 'expo-status-bar';
import { Suspense, useEffect } from 'react';
import { Platform } from 'react-native';
import { Uniwind } from 'uniwind';

import { GestureRoot } from '~/core/device/gestures';
import { keepCoveredLayouts } from '~/core/device/keepCoveredLayouts';
import { KeyboardProvider } from '~/core/device/keyboard';
import { Provider as KitProvider } from '~/core/kit/Provider';
import { appThemeOverrides } from '~/core/kit/theme';
import { TapShield } from '~/core/navigation/TapShield';
import { QueryProvider } from '~/core/query/queryClient';
import { SessionProvider } from '~/core/session/Session';

import { AboveSystemBar } from './AboveSystemBar';
import { LegacyProvider } from './LegacyProvider';
import { keepPlace } from './place';
import { Waiting } from './Waiting';

dayjs.locale('zh-cn');
Uniwind.setTheme('light');
keepCoveredLayouts();

export const RootLayout = () => (
  <TapShield>
    <KitProvider theme={appThemeOverrides}>
      <GestureRoot>
        <QueryProvider>
          <KeyboardProvider>
            <Suspense fallback={<Waiting />}>
              <SessionProvider waiting={<Waiting />}>
                <StatusBar style="light" />
                <LegacyProvider>
                  <AboveSystemBar>
                    <Slot />
                  </AboveSystemBar>
                  {Platform.OS === 'web' && <BrowserAddress />}
                </LegacyProvider>
              </SessionProvider>
            </Suspense>
          </KeyboardProvider>
        </QueryProvider>
      </GestureRoot>
    </KitProvider>
  </TapShield>
);

function BrowserAddress() {
  const path = usePathname();
  const segments = useSegments();
  useEffect(() => keepPlace(path, segments), [path, segments]);

  // The browser's first history entry is stored before its routes have keys, so going back to it
  // would build the screen anew. Writing the address once more, after the first frame, mends that.
  useEffect(() => {
    const timer = setTimeout(() => router.setParams({}), 0);
    return () => clearTimeout(timer);
  }, []);
  return null;
}
