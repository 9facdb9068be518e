import '../global.css';
import { Stack } from 'expo-router';

import { PickDateTimeProvider } from '~/core/date/PickDateTimeProvider';
import { GestureRoot } from '~/core/device/gestures';
import { KeyboardProvider } from '~/core/device/keyboard';
import { Provider } from '~/core/kit/Provider';
import { appThemeOverrides } from '~/core/kit/theme';
import { QueryProvider } from '~/core/query/queryClient';
import { OverlayHost } from '~/core/state/Overlay';

export default function GalleryLayout() {
  return (
    <Provider theme={appThemeOverrides}>
      <GestureRoot style={{ flex: 1 }}>
        <QueryProvider>
          <KeyboardProvider>
            <OverlayHost>
              <PickDateTimeProvider>
                <Stack screenOptions={{ headerBackButtonDisplayMode: 'minimal' }} />
              </PickDateTimeProvider>
            </OverlayHost>
          </KeyboardProvider>
        </QueryProvider>
      </GestureRoot>
    </Provider>
  );
}
