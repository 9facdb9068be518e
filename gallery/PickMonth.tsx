import { Stack } from 'expo-router';

import { solidHeader } from '~/core/navigation/headers';
import { PickMonth } from '~/core/pick/PickMonth';

export default function PickMonthRoute() {
  return (
    <>
      <Stack.Screen options={solidHeader} />
      <PickMonth />
    </>
  );
}
