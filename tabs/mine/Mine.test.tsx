import { fireEvent, screen } from 'expo-router/testing-library';
import { Text } from 'react-native';

import * as notifications from '~/core/device/notifications';
import { AuthActions } from '~/core/login/auth';
import { draw, settle } from '~/core/testing/draw';
import { pushStore } from '~/services/push/push';

import { Mine } from './Mine';

jest.mock('~/core/device/notifications');
jest.mock('~/core/device/installer', () => ({})); // asks the phone at import

const open = () => draw({ index: Mine, '(auth)/sign-in': () => <Text>请登录</Text> });
/**
 * Reads the props anew at each call, since those of an earlier render would keep the old state.
 */
const push = () => screen.getByLabelText('接收推送').props;

test('the switch for pushes shows what the user wants while it works, and then what has come of it', async () => {
  await open();
  expect(push()).toMatchObject({ on: false, enabled: true });

  let answer = (_permission: { granted: boolean; canAskAgain: boolean }) => {};
  // The promise's executor runs at once, so answer is already the real resolver when the switch is
  // moved. Until it is called the change stays in progress, which is the state the next
  // expectation looks at.
  jest.mocked(notifications.getNotificationPermission).mockReturnValueOnce(new Promise(resolve => (answer = resolve)));
  await settle(() => fireEvent(screen.getByLabelText('接收推送'), 'change', { nativeEvent: { value: true } }));
  expect(push()).toMatchObject({ on: true, enabled: false });
  await settle(() => answer({ granted: true, canAskAgain: true }));
  expect(push()).toMatchObject({ on: true, enabled: true });

  await settle(() => fireEvent(screen.getByLabelText('接收推送'), 'change', { nativeEvent: { value: false } }));
  expect(push()).toMatchObject({ on: false, enabled: true });
  expect(pushStore.getState().enabled).toBe(false);
});

test('without a sign-in the header leads to it, and what needs an account is gone', async () => {
  const store = await open();
  expect(screen.getByText('陈志远')).toBeTruthy();
  expect(screen.getByText('退出登录')).toBeTruthy();
  await settle(() => store.dispatch(AuthActions.loggedOut()));
  expect([screen.queryByText('注销账号'), screen.queryByText('退出登录')]).toEqual([null, null]);
  await settle(() => fireEvent.press(screen.getByText('登录')));
  expect(await screen.findByText('请登录')).toBeTruthy();
});
