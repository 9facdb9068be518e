import { renderHook } from '@testing-library/react-native';

import { UnknownOutcomeError } from '~/core/errors/errors';

import { useSureUpload } from './useSureUpload';

const crack = { uuid: '2', fileName: 'crack.jpg' };

test.each([
  ['at once', [[crack]]],
  ['when it is picked again', [[], [crack]]],
])('a file whose upload had no reply is found %s, and stored once', async (_, replies) => {
  const held = [{ uuid: '1', fileName: 'crack.jpg' }];
  const send = jest.fn(() => Promise.reject(new UnknownOutcomeError()));
  const read = async () => [...held, ...replies.shift()!];
  const { current: upload } = renderHook(() => useSureUpload(() => held, read)).result;
  if (replies.length > 1) await expect(upload(send, 'crack.jpg', 5)).rejects.toThrow(UnknownOutcomeError);
  expect([await upload(send, 'crack.jpg', 5), send.mock.calls.length]).toEqual([crack, 1]);
});
