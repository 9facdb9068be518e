/*
 * Checks the range arithmetic on its own, then the whole select in a drawn screen. The tables
 * cover adding spans, the bounds offered to the calendar and the order in which rules are tried.
 * The last test taps through the sheet and looks at what reaches `onValueChange`.
 */
import dayjs from 'dayjs';
import { fireEvent, screen } from 'expo-router/testing-library';

import { OverlayHost } from '~/core/state/Overlay';
import { draw, settle } from '~/core/testing/draw';

import { Text } from '../Text';
import { addSpan, getPickerBounds, validateDateRange, type DateRange, type DateRangeLimits, type DateSpan } from './dateRange';
import { DateRangeSelect } from './DateRangeSelect';

// Jest knows no `import()`.
jest.mock('~/core/state/late', () => ({ late: () => jest.requireActual('./RangeCalendar').default }));

/**
 * Months count from 0, so 4 is May.
 */
const may = (day: number, hour = 0) => new Date(2026, 4, day, hour);
/**
 * An end that is left out becomes `null`, as in a range not yet picked.
 */
const range = (start?: number, end?: number): DateRange => ({ startDate: start ? may(start) : null, endDate: end ? may(end) : null });

// The last two rows roll over: 31 January plus a month would be 31 February, which in 2026 is 3
// March, and 29 February plus a year is 1 March.
test.each<[Date, DateSpan, Date]>([
  [may(1), 3_600_000, may(1, 1)],
  [may(1), { weeks: 1, days: 1 }, may(9)],
  [new Date(2026, 0, 31), { months: 1 }, new Date(2026, 2, 3)],
  [new Date(2024, 1, 29), { years: 1 }, new Date(2025, 2, 1)],
])('%s and %j make %s', (date, span, sum) => expect(addSpan(date, span)).toEqual(sum));

test('the calendar offers what the longest span and the bounds leave', () => {
  const limits = { minimumDate: may(1), maximumDate: may(15), max: { days: 6 } };
  // Six days back from the 10th is the 4th, later than the minimum, so it counts. Six days on is
  // the 16th, past the maximum, so the 15th stays.
  expect(getPickerBounds(range(10, 10), limits)).toEqual({ lower: may(4), upper: may(15) });
  expect(getPickerBounds(range(2, 5), limits)).toEqual({ lower: may(1), upper: may(8) });
  expect(getPickerBounds(range(), limits)).toEqual({ lower: may(1), upper: may(15) });
});

// The rule passed below objects to everything, so `own rule` shows up only where all the others
// pass. The last row does so although its end is at 23:00, because the longest span runs to the
// end of its last day.
test.each<[DateRange, DateRangeLimits, string]>([
  [range(), {}, '请选择开始时间'],
  [range(1), {}, '到哪天？'],
  [range(1, 20), { minimumDate: may(2), maximumDate: may(15) }, '开始时间不能早于最小可选时间'],
  [range(3, 20), { maximumDate: may(15) }, '结束时间不能晚于最大可选时间'],
  [range(5, 3), {}, '开始时间不能晚于结束时间'],
  [range(3, 3), { min: { days: 1 } }, '选择范围不能短于最短跨度'],
  [range(1, 8), { max: { days: 6 } }, '选择范围不能长于最长跨度'],
  [{ startDate: may(1), endDate: may(7, 23) }, { max: { days: 6 } }, 'own rule'],
])('%j within %j fails first with %s', (edited, limits, message) => {
  expect(validateDateRange(edited, limits, ['start-required', { type: 'end-required', message: '到哪天？' }], () => 'own rule')).toBe(
    message,
  );
});

test('only a valid range that was confirmed is handed back, in the days that were tapped', async () => {
  const onValueChange = jest.fn();
  const Screen = () => (
    <OverlayHost>
      <DateRangeSelect
        defaultValue={range(15, 15)}
        maximumDate={may(15)}
        max={{ days: 6 }}
        validationConstraints={['start-required']}
        onValueChange={onValueChange}
      >
        <Text>open</Text>
      </DateRangeSelect>
    </OverlayHost>
  );
  await draw({ index: Screen });
  const press = (text: string) => settle(() => fireEvent.press(screen.getByText(text)), 1000);
  await press('open');
  // Tapping the one day that is already picked clears both ends, so the confirmation after it
  // fails on the missing start.
  await press('15');
  await press('确认');
  expect(screen.getByText('请选择开始时间')).toBeOnTheScreen();

  // After the 3rd, six more days reach to the 9th. The tap on the 10th therefore does nothing, and
  // the one on the 9th completes the range.
  for (const text of ['3', '10', '9', '确认']) await press(text);
  // Days are compared without their hours. The single entry also shows that the failed
  // confirmation reported nothing.
  const days = onValueChange.mock.calls.map(([{ startDate, endDate }]) => [startDate, endDate].map(date => dayjs(date).format('MM-DD')));
  expect(days).toEqual([['05-03', '05-09']]);
});
