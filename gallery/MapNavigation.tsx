import { Stack } from 'expo-router';

import { MapNavigation } from '~/core/map/MapNavigation';
import { LegacyProvider } from '~/shell/LegacyProvider';

export default function MapNavigationRoute() {
  return (
    <LegacyProvider>
      <Stack.Screen options={{ headerShown: false }} />
      <MapNavigation />
    </LegacyProvider>
  );
}
