import { fireEvent, screen } from 'expo-router/testing-library';
import { Text } from 'react-native';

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
    index: () => (
      <>
        <Tickets />
      </>
    ),
  });
  const press = (name: string) => settle(() => fireEvent.press(screen.getByText(name)));
  calls.slow = ['checkUserAuth'];
  await press('first');
  await press('second');
  await settle(undefined, 2000);
  expect(answers).toEqual([['second', true]]);
  expect(calls.sent.at(-1)).toMatch(/checkUserAuth uuid=second$/);

  await press('first');
  screen.unmount();
  await settle(undefined, 2000);
  expect(answers).toHaveLength(1);
});
