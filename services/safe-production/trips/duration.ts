import { sumBy } from 'es-toolkit';

/** The parts of an outage's duration: the record's field, the seconds in one of it, and its word. */
export const durationParts = [
  { field: 'powerCutDurationHour', factor: 3600, unit: '时' },
  { field: 'powerCutDurationMinute', factor: 60, unit: '分' },
  { field: 'powerCutDuration', factor: 1, unit: '秒' },
] as const;

export type DurationPart = (typeof durationParts)[number];

/** Nothing for what is no whole number, or is below zero. */
export const readCount = (text: unknown) => (/^\s*\d{1,9}\s*$/.test(String(text)) ? Number(text) : undefined);

/** Hours go on beyond a day. */
export const countIn = (seconds: number, { factor }: DurationPart) =>
  Math.floor((factor === 3600 ? seconds : seconds % (60 * factor)) / factor);

export const secondsOf = (record: Partial<Record<DurationPart['field'], unknown>>) =>
  sumBy(durationParts, ({ field, factor }) => (readCount(record[field]) ?? 0) * factor);

export const splitSeconds = (seconds: number) =>
  Object.fromEntries(durationParts.map(part => [part.field, String(countIn(seconds, part))]));
