import { fireEvent, render, screen } from '@testing-library/react-native';
import dayjs, { type Dayjs } from 'dayjs';
import { useState, type ReactNode } from 'react';

import { Messager } from '~/core/kit/Messager';

import { MonthRow } from './MonthRow';
import { Stepper } from './Stepper';

jest.mock('expo-font', () => ({ isLoaded: () => true }));

function Held({ from, children }: { from: string; children: (date: { value: Dayjs; onValueChange: (to: Dayjs) => void }) => ReactNode }) {
  const [value, onValueChange] = useState(dayjs(from));
  return children({ value, onValueChange });
}

const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));

test.each([
  ['day', '2024-03-14 23:00', '后一天', '2024-03-15'],
  ['month', '2024-02-29', '下个月', '2024-03'],
  ['year', '2023-12-31', '下一年', '2024'],
] as const)('a stepper reaches the %s of its latest date, and no further', (unit, from, forward, last) => {
  render(<Held from={from}>{date => <Stepper {...date} unit={unit} latest={dayjs('2024-03-15 08:00')} />}</Held>);
  press(forward);
  expect(screen.getByText(last)).toBeOnTheScreen();
  expect(screen.getByRole('button', { name: forward })).toBeDisabled();
});

test.each([
  [true, '2024-03', [['不能选择未来的时间']]],
  [false, '2024-04', []],
])('a month row with noFuture %p steps on to %s', (noFuture, month, warnings) => {
  jest.useFakeTimers({ now: dayjs('2024-03-01 08:00').toDate() });
  const warn = jest.spyOn(Messager, 'warn').mockClear();
  render(<Held from="2024-02-29">{date => <MonthRow {...date} noFuture={noFuture} />}</Held>);
  press('下个月');
  press('下个月');
  expect(screen.getByText(month)).toBeOnTheScreen();
  expect(warn.mock.calls).toEqual(warnings);
});
