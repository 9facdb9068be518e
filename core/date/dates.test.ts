/*
 * Checks the date arithmetic behind the wheels and the calendar without drawing either. The
 * wheels' part runs from a start value through the wanted parts to the date found and its ranges;
 * the calendar's part covers the cells of each panel and the reducer's way up and down. Dates are
 * read and written in local time, so the results do not hang on the time zone.
 */
import dayjs from 'dayjs';

import { calendarReducer, cellsOf, panelOf, type CalendarState, type PanelType } from './calendarPanels';
import { findDate, dateKindOf, wantedFrom, type PickDateType, type WantedDate } from './dateParts';

describe('the wheels', () => {
  const pick = (type: PickDateType, start: string, turned: WantedDate, [min, max]: (string | undefined)[], withSeconds = false) => {
    // The turned parts come last and replace those of the start, as a turned wheel does.
    const wanted = { ...wantedFrom(dayjs(start), dateKindOf(type, withSeconds).shown), ...turned };
    return findDate(wanted, { min: min ? dayjs(min) : undefined, max: max ? dayjs(max) : undefined });
  };

  // Parts that are not shown are left out of the wanted date and fall to their lowest value: 1 for
  // a day, or that of `min` while all larger parts equal it, hence 08:30 on the day of the
  // earliest time. Where the bounds exclude each other, `min` wins: the month is held at May, and
  // the 10th, being past the 5th, stays.
  test.each<[string, PickDateType, string, WantedDate, (string | undefined)[], string]>([
    ['a month starts with its first day', 'month', '2024-05-31 10:20:30', { month: 1 }, [], '2024-02-01 00:00:00'],
    ['the 31st is the last day of a shorter month', 'date', '2024-01-31 10:20:30', { month: 1 }, [], '2024-02-29 00:00:00'],
    ['and the 31st again in the next', 'date', '2024-01-31', { month: 2 }, [], '2024-03-31 00:00:00'],
    ['seconds that nobody sees are none', 'datetime', '2024-01-31 10:20:30', {}, [], '2024-01-31 10:20:00'],
    ['a time keeps its day', 'time', '2024-01-31 10:20:30', { hour: 23 }, [], '2024-01-31 23:20:00'],
    ['too early', 'datetime', '2020-01-01 00:00', {}, ['2024-02-10 08:30:15', undefined], '2024-02-10 08:30:15'],
    ['too late', 'date', '2030-12-31', {}, ['2024-02-10', '2024-03-05 09:00'], '2024-03-05 00:00:00'],
    ['the day of the earliest time', 'date', '2024-02-10', {}, ['2024-02-10 08:30', undefined], '2024-02-10 08:30:00'],
    ['bounds that exclude each other', 'date', '2024-02-10', {}, ['2024-05-05', '2024-01-01'], '2024-05-10 00:00:00'],
    ['an unknown kind is a date', 'week' as PickDateType, '2024-02-10 10:00', {}, [], '2024-02-10 00:00:00'],
  ])('%s', (_, type, start, turned, limit, expected) => {
    expect(pick(type, start, turned, limit).date.format('YYYY-MM-DD HH:mm:ss')).toBe(expected);
  });

  test('offer only what lies within the bounds', () => {
    // March is past the month of `min`, so its days start at 1; they end at 5 because March is the
    // month of `max`. The 2nd is before that 5th, so the hours are free.
    const { year, month, date, hour } = pick('datetime', '2024-03-02', {}, ['2024-02-10', '2024-03-05 09:00']).choices;
    expect([year, month, date, hour].map(({ first, last }) => [first, last])).toEqual([
      [2024, 2024],
      [1, 2],
      [1, 5],
      [0, 23],
    ]);
  });
});

describe('the calendar', () => {
  const target = dayjs('2024-05-31');
  const labels = (type: PanelType) => cellsOf(type, target, {}).map(({ label }) => label);

  test.each<[PanelType, string, string, string]>([
    ['month', '2024', '01', '12'],
    ['year', '2020-2029', '2019', '2030'],
    ['decade', '2000-2099', '1990-1999', '2100-2109'],
  ])('shows the %s panel', (type, title, first, last) => {
    expect([panelOf(type).title(target), labels(type).at(0), labels(type).at(-1)]).toEqual([title, first, last]);
  });

  // Only the cells that touch the limits are absent from these lists: 03 to 11, the year 2023 and
  // the decade 2020-2029. That decade stays on because `min` is compared with its last year, 2029,
  // and not with 2020.
  test.each<[PanelType, string[]]>([
    ['month', ['01', '02', '12']],
    ['year', ['2019', '2020', '2021', '2022', '2024', '2025', '2026', '2027', '2028', '2029', '2030']],
    [
      'decade',
      [
        '1990-1999',
        '2000-2009',
        '2010-2019',
        '2030-2039',
        '2040-2049',
        '2050-2059',
        '2060-2069',
        '2070-2079',
        '2080-2089',
        '2090-2099',
        '2100-2109',
      ],
    ],
  ])('turns off what lies outside the limits on the %s panel', (type, expected) => {
    const cells = cellsOf(type, dayjs('2023-06-01'), { min: dayjs('2023-03-15'), max: dayjs('2023-11-01') });
    expect(cells.flatMap(({ label, disabled }) => (disabled ? [label] : []))).toEqual(expected);
  });

  test('leads up to the decades and, cell by cell, back down', () => {
    let state: CalendarState = { targetDate: target, dateTypeStack: [] };
    // Carries the state from call to call, so the order of the steps below matters. Gives the
    // target date followed by the stack, the shown panel last.
    const step = (event: Parameters<typeof calendarReducer>[1]) => {
      state = calendarReducer(state, event);
      return [state.targetDate.format('YYYY-MM-DD'), ...state.dateTypeStack];
    };
    expect(step({ type: 'type-hoisting', to: 'year' })).toEqual(['2024-05-31', 'year']);
    expect(step({ type: 'type-hoisting', to: 'decade' })).toEqual(['2024-05-31', 'year', 'decade']);
    // A step on the decades is a hundred years.
    expect(step({ type: 'date-forward', panel: 'decade', backward: true })).toEqual(['1924-05-31', 'year', 'decade']);
    expect(step({ type: 'select-date', date: dayjs('1930-05-31') })).toEqual(['1930-05-31', 'year']);
    expect(step({ type: 'select-date', date: dayjs('1932-05-31') })).toEqual(['1932-05-31']);
    // With the stack empty a selection only moves the target; there is nothing left to take off.
    expect(step({ type: 'select-date', date: dayjs('1932-02-29') })).toEqual(['1932-02-29']);
  });

  // Unlike the wheels, which take an unknown kind for a date, the calendar throws.
  test('knows no other panel', () => {
    expect(() => panelOf('week' as PanelType)).toThrow('Unexpected date type week');
  });
});
