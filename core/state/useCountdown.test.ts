import { act, renderHook } from '@testing-library/react-native';

import { useCountdown } from './useCountdown';

test('goes on though the clock of the phone is set back', () => {
  jest.useFakeTimers();
  const { result } = renderHook(() => useCountdown(60_000));
  const pass = (seconds: number) => {
    for (let second = 0; second < seconds; second++) act(() => jest.advanceTimersByTime(1000));
  };
  pass(10);
  jest.setSystemTime(Date.now() - 300_000);
  pass(11);
  // The second in which the clock was set is not counted.
  expect(result.current[0]).toBe(40_000);
});
