import { act, renderHook } from '@testing-library/react-native';

import { useOneAtATime } from './useOneAtATime';

test('a second call does nothing while the first runs, and a failure frees the way', async () => {
  let fail = (_error: Error) => {};
  const write = jest.fn((_uuid: string) => new Promise<void>((_, reject) => (fail = reject)));
  const { result } = renderHook(() => useOneAtATime(write));
  const [run] = result.current;

  let first: Promise<unknown> | undefined;
  await act(async () => {
    first = run('first').catch((error: Error) => error.message);
    await run('second');
  });
  expect(result.current[1]).toBe(true);

  await act(async () => fail(new Error('refused')));
  expect(await first).toBe('refused');
  expect(result.current[1]).toBe(false);

  act(() => void run('third'));
  expect(write.mock.calls).toEqual([['first'], ['third']]);
});
