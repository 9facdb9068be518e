import '../global.css';
import { Stack } from 'expo-router';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { KeyboardProvider } from 'react-native-keyboard-controller';

import { Provider } from '~/core/kit/Provider';
import { appThemeOverrides } from '~/core/kit/theme';
import { PickDateTimeProvider } from '~/core/pick/PickDateTimeProvider';
import { QueryProvider } from '~/core/query/queryClient';
import { OverlayHost } from '~/core/state/Overlay';

export default function GalleryLayout() {
  return (
    <Provider theme={appThemeOverrides}>
      <GestureHandlerRootView style={{ flex: 1 }}>
        <QueryProvider>
          <KeyboardProvider>
            <OverlayHost>
              <PickDateTimeProvider>
                <Stack screenOptions={{ headerBackButtonDisplayMode: 'minimal' }} />
              </PickDateTimeProvider>
            </OverlayHost>
          </KeyboardProvider>
        </QueryProvider>
      </GestureHandlerRootView>
    </Provider>
  );
}
