import { DAY, FIRST_DAY, formatTime, timeOf, wallClock } from './clock';

/** From one time up to, but not including, another. */
export interface Span {
  readonly from: number;
  readonly to: number;
}

/** Its label is "08:00" for an hour, "2026-03-01" for a day, "2026-03" for a month and "2026" for a year. */
export interface Slice extends Span {
  readonly label: string;
}

export type Grain = 'hour' | 'day' | 'month' | 'year';

export interface Period extends Slice {
  /** In their order, without those that have not begun or of which the demo knows nothing. */
  readonly slices: readonly Slice[];
}

const formats = { hour: 'HH:mm', day: 'YYYY-MM-DD', month: 'YYYY-MM', year: 'YYYY' };

/** What a day, a month and a year are cut into. */
export const finer = { day: 'hour', month: 'day', year: 'month' } as const;

/** The hour, day, month or year in which a time lies. */
export function sliceAt(grain: Grain, time: number): Slice {
  const start = wallClock(time).startOf(grain);
  return { from: timeOf(start), to: timeOf(start.add(1, grain)), label: start.format(formats[grain]) };
}

export function slicesOf({ from, to }: Span, grain: Grain): Slice[] {
  const slices = [];
  const end = Math.min(to, Date.now() + 1);
  for (let slice = sliceAt(grain, Math.max(from, FIRST_DAY)); slice.from < end; slice = sliceAt(grain, slice.to)) slices.push(slice);
  return slices;
}

/** The day, month or year in which a time lies. */
export function periodAt(kind: keyof typeof finer, time = Date.now()): Period {
  const whole = sliceAt(kind, time);
  return { ...whole, slices: slicesOf(whole, finer[kind]) };
}

/** The days or months from that of one time to that of another, both included; none if the first lies after the last. */
export function periodBetween(grain: Grain, first: number, last: number): Period {
  const { from } = sliceAt(grain, first);
  const to = Math.max(from, sliceAt(grain, last).to);
  const label = [first, last].map(time => formatTime(time, formats[grain])).join(' 至 ');
  return { from, to, label, slices: slicesOf({ from, to }, grain) };
}

/** The same span some days, months or years before. The 30th of March has no twin in February, and gives an empty span. */
export function earlier({ from, to }: Span, grain: Exclude<Grain, 'hour'>, count = 1): Span {
  const back = (time: number) => {
    const [shown, moved] = [wallClock(time), wallClock(time).subtract(count, grain)];
    const overshoots = grain !== 'day' && moved.date() < shown.date();
    return timeOf(overshoots ? moved.add(1, 'day').startOf('day') : moved);
  };
  const [start, end] = [back(from), back(to)];
  // The 30th of November ends with its month, but its twin does not take in the 31st of October.
  return { from: start, to: to - from > DAY ? end : Math.min(end, start + to - from) };
}
