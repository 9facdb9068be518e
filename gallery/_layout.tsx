import '../global.css';
import { Stack } from 'expo-router';
import { GestureHandlerRootView } from 'react-native-gesture-handler';

import { Provider } from '~/core/kit/Provider';
import { appThemeOverrides } from '~/core/kit/theme';
import { QueryProvider } from '~/core/query/queryClient';
import { OverlayHost } from '~/core/state/Overlay';

export default function GalleryLayout() {
  return (
    <Provider theme={appThemeOverrides}>
      <GestureHandlerRootView style={{ flex: 1 }}>
        <QueryProvider>
          <OverlayHost>
            <Stack screenOptions={{ headerBackButtonDisplayMode: 'minimal' }} />
          </OverlayHost>
        </QueryProvider>
      </GestureHandlerRootView>
    </Provider>
  );
}
