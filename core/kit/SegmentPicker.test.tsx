/*
 * Checks what a tap on an option reports. Each case renders a picker with the options A and B,
 * taps one by its text and compares the calls of `onValueChange`. The options carry no label, so
 * finding them by text relies on the default formatter too.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';

import { SegmentPicker } from './SegmentPicker';

type Given = { value?: unknown; multi?: boolean; canCancel?: boolean; enabled?: boolean };
type Next = unknown[] | string | undefined;
/**
 * Marks a tap that must report nothing; undefined cannot serve, as a cleared picker reports just
 * that.
 */
const silent = Symbol('silent');

test.each<[string, Given, tapped: string, next: Next | typeof silent]>([
  ['another option', { value: 'A' }, 'B', 'B'],
  ['the picked one', { value: 'A' }, 'A', silent],
  ['the picked one, which can be cleared', { value: 'A', canCancel: true }, 'A', undefined],
  ['anything in a picker that is off', { value: 'A', enabled: false }, 'B', silent],
  ['the first of several', { multi: true }, 'A', ['A']],
  ['one more', { multi: true, value: ['B'] }, 'A', ['B', 'A']],
  ['one more beside a single value', { multi: true, value: 'A' }, 'B', ['A', 'B']],
  ['one of several picked ones', { multi: true, value: ['A', 'B'] }, 'A', ['B']],
  ['the last picked one', { multi: true, value: ['A'] }, 'A', silent],
  ['the last picked one, which can be cleared', { multi: true, value: ['A'], canCancel: true }, 'A', undefined],
])('a tap on %s', (_, given, tapped, next) => {
  const onValueChange = jest.fn();
  render(
    <SegmentPicker {...(given as object)} onValueChange={onValueChange}>
      {['A', 'B'].map(value => (
        <SegmentPicker.Item key={value} value={value} />
      ))}
    </SegmentPicker>,
  );
  fireEvent.press(screen.getByText(tapped));
  // Comparing the whole list of calls also catches a second call or a wrong previous value.
  expect(onValueChange.mock.calls).toEqual(next === silent ? [] : [[next, given.value]]);
});
