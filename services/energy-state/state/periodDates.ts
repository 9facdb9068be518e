import dayjs, { type Dayjs } from 'dayjs';

type Dates = [day: Dayjs] | [first: Dayjs, last: Dayjs];

/** Rolls over like a calendar: month -1 is December of the year before, day 0 the last of the month before. */
const midnight = (year: number, month: number, day: number) => dayjs(new Date(year, month, day));

/** The start of the running billing month, or of one before it. */
function monthStart(now: Dayjs, settleDay: number, back = 0) {
  const startIn = (month: number) => midnight(now.year(), month, settleDay);
  let month = now.month();
  // Twice where a day beyond February's end has rolled into March.
  while (startIn(month).isAfter(now)) month -= 1;
  return startIn(month - back);
}

const byCalendar = {
  today: (now: Dayjs): Dates => [now],
  yesterday: (now: Dayjs): Dates => [now.subtract(1, 'day')],
  thisWeek: (now: Dayjs): Dates => [now.day(0).startOf('day'), now],
};

const bySettleDay = {
  thisMonth: (now: Dayjs, day: number): Dates => [monthStart(now, day), now],
  lastMonth: (now: Dayjs, day: number): Dates => [monthStart(now, day, 1), monthStart(now, day).subtract(1, 'day')],
  thisYear: (now: Dayjs, day: number): Dates => [midnight(now.year() - 1, 11, day), now],
  lastYear: (now: Dayjs, day: number): Dates => [midnight(now.year() - 2, 11, day), midnight(now.year() - 1, 11, day - 1)],
};

const periods = { ...byCalendar, ...bySettleDay };

export type EnergyStateRange = keyof typeof periods;

export const isRange = (key: string) => Object.hasOwn(periods, key);

export const needsSettleDay = (range: EnergyStateRange) => Object.hasOwn(bySettleDay, range);

/** The day of a period, or its first and last. `settleDay` is the day of the month on which the customer's bills begin. */
export const periodDates = (range: EnergyStateRange, settleDay: number, now: Dayjs) => periods[range](now, settleDay);
