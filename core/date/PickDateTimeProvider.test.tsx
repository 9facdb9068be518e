/*
 * Opens the picker through its hook, as a screen would, and checks what reaches `onPicked`. Each
 * test starts with the sheet just opened on fake timers; scroll events stand for turned wheels.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import dayjs from 'dayjs';
import type { PropsWithChildren } from 'react';
import { Text } from 'react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';

import { Provider } from '~/core/kit/Provider';

import { ROW_HEIGHT } from './DateWheel';
import { PickDateTimeProvider, usePickDate, type PickDateRequest } from './PickDateTimeProvider';

const Opener = (request: PickDateRequest) => {
  const pickDate = usePickDate();
  return <Text onPress={() => pickDate(request)}>打开</Text>;
};

/**
 * Given at the start, since the provider draws its children only once it knows the insets.
 */
const metrics = { frame: { x: 0, y: 0, width: 390, height: 844 }, insets: { top: 0, left: 0, right: 0, bottom: 0 } };
const Screen = ({ children }: PropsWithChildren) => (
  <SafeAreaProvider initialMetrics={metrics}>
    <Provider>
      <PickDateTimeProvider>{children}</PickDateTimeProvider>
    </Provider>
  </SafeAreaProvider>
);

const onPicked = jest.fn();
const press = (text: string) => fireEvent.press(screen.getByText(text));
/**
 * Rows count from the wheel's first value: row 2 of the months is March.
 */
const turn = (part: string, rows: number) =>
  fireEvent.scroll(screen.getByLabelText(part), { nativeEvent: { contentOffset: { x: 0, y: rows * ROW_HEIGHT } } });
/**
 * Longer than the slide of 220 ms, so the sheet is gone afterwards.
 */
const settle = () => act(() => jest.advanceTimersByTimeAsync(1000));

beforeEach(() => {
  jest.useFakeTimers();
  onPicked.mockClear();
  render(<Opener type="date" value={dayjs('2024-01-31 10:20')} max={dayjs('2024-11-15')} onPicked={onPicked} />, { wrapper: Screen });
  press('打开');
});

test('gives what stands in the middle of the wheels, once', async () => {
  turn('月', 1);
  // 2.4 rounds to row 2. The 31st, cut to the 29th by February, returns in March.
  turn('月', 2.4);
  const confirm = screen.getByText('确定');
  fireEvent.press(confirm);
  fireEvent.press(confirm);
  await settle();
  expect(onPicked.mock.calls.map(([date]) => date.format('YYYY-MM-DD HH:mm'))).toEqual(['2024-03-31 00:00']);
  expect(screen.queryByText('确定')).toBeNull();
});

test('gives nothing when it is cancelled, and starts from the value again', async () => {
  turn('月', 10);
  press('取消');
  await settle();
  press('打开');
  press('确定');
  // A single entry also proves that cancelling reported nothing.
  expect(onPicked.mock.calls.map(([date]) => date.format('YYYY-MM-DD'))).toEqual(['2024-01-31']);
});
