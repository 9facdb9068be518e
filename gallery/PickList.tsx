import { Stack } from 'expo-router';

import { solidHeader } from '~/core/navigation/headers';
import { PickList } from '~/core/pick/PickList';

export default function PickListRoute() {
  return (
    <>
      <Stack.Screen options={solidHeader} />
      <PickList />
    </>
  );
}
