import dayjs, { type Dayjs } from 'dayjs';

export type PickDateType = 'year' | 'month' | 'date' | 'datetime' | 'time';

/** In falling order; months count from 0, as in the date library. */
const parts = ['year', 'month', 'date', 'hour', 'minute', 'second', 'millisecond'] as const;
type Part = (typeof parts)[number];
export type ShownPart = Exclude<Part, 'millisecond'>;

const first: Record<Part, number> = { year: 1950, month: 0, date: 1, hour: 0, minute: 0, second: 0, millisecond: 0 };
const last: Record<Part, number> = { year: 2099, month: 11, date: 31, hour: 23, minute: 59, second: 59, millisecond: 999 };

export const shownParts = (type: PickDateType = 'date', withSeconds = false): ShownPart[] => {
  const time: ShownPart[] = withSeconds ? ['hour', 'minute', 'second'] : ['hour', 'minute'];
  const date: ShownPart[] = ['year', 'month', 'date'];
  return { year: date.slice(0, 1), month: date.slice(0, 2), date, datetime: [...date, ...time], time }[type];
};

/** What somebody has asked for, whether there is such a date or not. */
export type WantedDate = Partial<Record<Part, number>>;

/** The date, down to the smallest of its parts that are shown. */
export function wantedFrom(date: Dayjs, shown: ShownPart[]): WantedDate {
  const kept = parts.slice(0, parts.indexOf(shown.at(-1)!) + 1);
  return Object.fromEntries(kept.map(part => [part, date.get(part)]));
}

interface PartChoice {
  first: number;
  last: number;
  value: number;
}

/**
 * The date nearest to the wanted one, part by part, and between which values each part can move.
 * Whoever wants the 31st gets the 29th in February, and the 31st again in March.
 */
export function findDate(wanted: WantedDate, { min, max }: { min?: Dayjs; max?: Dayjs }) {
  const found = {} as Record<Part, PartChoice>;
  let [low, high] = [min, max];
  for (const part of parts) {
    const end = part === 'date' ? new Date(found.year.value, found.month.value + 1, 0).getDate() : last[part];
    const from = low?.get(part) ?? first[part];
    const to = Math.max(from, high?.get(part) ?? end);
    const value = Math.min(Math.max(wanted[part] ?? from, from), to);
    found[part] = { first: from, last: to, value };
    // Only a date that starts as the bound does can still pass it.
    if (value !== low?.get(part)) low = undefined;
    if (value !== high?.get(part)) high = undefined;
  }
  const { year, month, date, hour, minute, second, millisecond } = found;
  const at = new Date(year.value, month.value, date.value, hour.value, minute.value, second.value, millisecond.value);
  return { date: dayjs(at), choices: found };
}
