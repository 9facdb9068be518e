import type { Dayjs } from 'dayjs';

export interface Period {
  start: Dayjs;
  end: Dayjs;
}

export const firstPeriod = (today: Dayjs): Period => ({ start: today.subtract(7, 'month'), end: today.subtract(1, 'month') });

// A month picked beyond the other end takes that end along.

export const withStart = ({ end }: Period, start: Dayjs): Period => ({
  start,
  end: start.isAfter(end, 'month') ? start.add(1, 'month') : end,
});

export const withEnd = ({ start }: Period, end: Dayjs): Period => ({
  start: end.isBefore(start, 'month') ? end.subtract(1, 'month') : start,
  end,
});
