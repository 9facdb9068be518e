import { Stack } from 'expo-router';

import { solidHeader } from '~/core/navigation/headers';
import { useNavigationParam } from '~/core/navigation/navigation';
import { ScanLogin } from '~/services/scan-login/ScanLogin';
import { LegacyProvider } from '~/shell/LegacyProvider';

export default function ScanLoginRoute() {
  return (
    <LegacyProvider>
      <Stack.Screen options={{ ...solidHeader, title: '扫码登录' }} />
      <ScanLogin id={useNavigationParam<string>('id') ?? ''} />
    </LegacyProvider>
  );
}
