import { Stack } from 'expo-router';

import { solidHeader } from '~/core/navigation/headers';
import { CommonScan } from '~/core/scan/CommonScan';
import { LegacyProvider } from '~/shell/LegacyProvider';

export default function CommonScanRoute() {
  return (
    <LegacyProvider>
      <Stack.Screen options={solidHeader} />
      <CommonScan />
    </LegacyProvider>
  );
}
