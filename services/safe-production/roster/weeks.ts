import dayjs, { type Dayjs } from 'dayjs';
import { chunk, keyBy } from 'es-toolkit';

import { readDate } from '~/core/form/dateText';

import type { LeaderWatchDuty } from './endpoints';

const DAY = 'YYYY-MM-DD';

/** Empty for what is no date. */
export const dayText = (date: Dayjs | string | null | undefined) => (dayjs.isDayjs(date) ? date : readDate(date, DAY))?.format(DAY) ?? '';

const sinceMonday = (date: Dayjs) => (date.day() + 6) % 7;

/** From the Monday before a month to the Sunday after it, where it doesn't begin or end with one. */
export function rangeOf(month: Dayjs) {
  const [first, last] = [month.startOf('month'), month.endOf('month')];
  return { startDate: dayText(first.subtract(sinceMonday(first), 'day')), endDate: dayText(last.add(6 - sinceMonday(last), 'day')) };
}

export interface CalendarDay {
  date: Dayjs;
  isOutside: boolean;
  /** Of several on one date, the last. Days outside the month have none. */
  duty?: LeaderWatchDuty;
}

export function weeksOf(month: Dayjs, duties: readonly LeaderWatchDuty[]): CalendarDay[][] {
  const { startDate, endDate } = rangeOf(month);
  const byDay = keyBy(duties, ({ zbDate }) => dayText(zbDate));
  const days = Array.from({ length: dayjs(endDate).diff(startDate, 'day') + 1 }, (_, at) => {
    const date = dayjs(startDate).add(at, 'day');
    const isOutside = !date.isSame(month, 'month');
    return { date, isOutside, duty: isOutside ? undefined : byDay[dayText(date)] };
  });
  return chunk(days, 7);
}
