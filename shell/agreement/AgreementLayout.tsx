import { Redirect, Stack } from 'expo-router';
import { StatusBar } from 'expo-status-bar';

import { stackBackButton } from '~/core/navigation/headers';
import { useAppSelector } from '~/core/store/hooks';

import { AgreementSelector, AgreementSignedStatus } from './slice';

export function AgreementLayout() {
  const status = useAppSelector(AgreementSelector.signedStatus);
  if (status === AgreementSignedStatus.signed) return <Redirect href="/" />;
  return (
    <>
      <StatusBar style="dark" />
      <Stack screenOptions={({ navigation }) => ({ headerLeft: navigation.canGoBack() ? stackBackButton(true) : undefined })}>
        {/* Here, as a browser loads the screen later than its header. */}
        <Stack.Screen name="agreement/sign-in" options={{ title: '', headerTransparent: true, headerShadowVisible: false }} />
      </Stack>
    </>
  );
}
