/*
 * Runs the deletion with its reply lost and checks that the message names the account and the
 * login token is gone.
 */
import { fireEvent, screen } from 'expo-router/testing-library';

import { Alert } from '~/core/device/alert';
import { getLoginToken } from '~/core/login/loginToken';
import { calls, draw, settle } from '~/core/testing/draw';

import { DeleteAccount } from './DeleteAccount';

test('a deletion without a reply leads to the sign-in, which tells whether the account is gone', async () => {
  // Presses the second button of each alert, which confirms the deletion. An alert without buttons
  // is only recorded.
  const alert = jest.spyOn(Alert, 'alert').mockImplementation((_title, _message, buttons) => buttons?.[1]?.onPress?.());
  await draw({ index: DeleteAccount });
  // Eleven seconds outlast the ten for which the button is disabled.
  for (let second = 0; second < 11; second++) await settle(undefined, 1000);
  calls.lost = ['user/disabled'];
  await settle(() => fireEvent.press(screen.getByText('已知晓，确认注销')), 1000);
  expect([alert.mock.lastCall?.[1], getLoginToken()]).toEqual(['账号【demo】可能已注销，请重新登录确认', undefined]);
});
