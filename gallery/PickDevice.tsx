import { Stack } from 'expo-router';

import { PickDevice } from '~/core/equipment/PickDevice';
import { solidHeader } from '~/core/navigation/headers';

import { SignedIn } from './PickOrganization';

export default function PickDeviceRoute() {
  return (
    <SignedIn>
      <Stack.Screen options={solidHeader} />
      <PickDevice />
    </SignedIn>
  );
}
