import { router } from 'expo-router';
import { fireEvent, screen } from 'expo-router/testing-library';
import { Text } from 'react-native';

import { stackLayout } from '~/core/navigation/layouts';
import { calls, draw, settle } from '~/core/testing/draw';

import { useTaskPermissionCheck } from './useTaskPermissionCheck';

test('only the last question is answered, and none after the screen is left', async () => {
  const answers: unknown[] = [];
  function Tickets() {
    const check = useTaskPermissionCheck();
    return ['first', 'second'].map(uuid => (
      <Text key={uuid} onPress={() => check(uuid, mayAct => answers.push([uuid, mayAct]))}>
        {uuid}
      </Text>
    ));
  }
  await draw({
    _layout: stackLayout({}),
    index: () => (
      <>
        <Tickets />
      </>
    ),
    draft: () => null,
  });
  const press = (name: string) => settle(() => fireEvent.press(screen.getByText(name)));
  calls.slow = ['checkUserAuth'];
  await press('first');
  await press('second');
  await settle(undefined, 2000);
  expect(answers).toEqual([['second', true]]);
  expect(calls.sent.at(-1)).toMatch(/checkUserAuth uuid=second$/);

  // Another screen has been opened since.
  await press('first');
  await settle(() => router.push('/draft'), 2000);
  await settle(router.back, 700);
  expect(answers).toHaveLength(1);

  await press('first');
  screen.unmount();
  await settle(undefined, 2000);
  expect(answers).toHaveLength(1);
});
