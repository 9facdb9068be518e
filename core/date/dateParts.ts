import dayjs, { type Dayjs } from 'dayjs';

export type PickDateType = 'year' | 'month' | 'date' | 'datetime' | 'time';

/** In falling order; months count from 0, as in the date library. */
const parts = ['year', 'month', 'date', 'hour', 'minute', 'second', 'millisecond'] as const;
type Part = (typeof parts)[number];
export type ShownPart = Exclude<Part, 'millisecond'>;

const first: Record<Part, number> = { year: 1950, month: 0, date: 1, hour: 0, minute: 0, second: 0, millisecond: 0 };
const last: Record<Part, number> = { year: 2099, month: 11, date: 31, hour: 23, minute: 59, second: 59, millisecond: 999 };

const date: ShownPart[] = ['year', 'month', 'date'];
const time: ShownPart[] = ['hour', 'minute', 'second'];
const kinds: Record<PickDateType, { title: string; shown: ShownPart[] }> = {
  year: { title: '选择年份', shown: ['year'] },
  month: { title: '选择月份', shown: ['year', 'month'] },
  date: { title: '选择日期', shown: date },
  datetime: { title: '选择时间', shown: [...date, ...time] },
  time: { title: '选择时间', shown: time },
};

/** An unknown kind counts as a date. */
export function dateKindOf(type: PickDateType = 'date', withSeconds = false) {
  const { title, shown } = kinds[type] ?? kinds.date;
  return { title, shown: withSeconds ? shown : shown.filter(part => part !== 'second') };
}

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
