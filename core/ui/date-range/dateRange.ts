/*
 * Holds the rules for ranges of days, apart from any drawing. `normalizeValue` brings outside
 * values into one shape, `getPickerBounds` says which days a calendar may offer for a half-made
 * range, and `validateDateRange` judges the finished one. The last two both measure spans with
 * `addSpan`, so what is offered and what is accepted follow the same calendar arithmetic.
 */
import dayjs from 'dayjs';

// Days and spans are those of the device's own clock.

export interface DateRange {
  startDate?: Date | null;
  endDate?: Date | null;
}

/** Milliseconds, or parts of the calendar. */
export type DateSpan = number | Partial<Record<'years' | 'months' | 'weeks' | 'days', number>>;

/**
 * `min` and `max` measure the distance from start to end, not the number of days covered: `{ days:
 * 6 }` from the 1st reaches the 7th, which makes seven days. The two dates are themselves still
 * allowed.
 */
export interface DateRangeLimits {
  min?: DateSpan;
  max?: DateSpan;
  minimumDate?: Date;
  maximumDate?: Date;
}

/**
 * An invalid `Date` is still an instance of `Date`, but every comparison with its `NaN` time is
 * false, so it would slip through all the limits below.
 */
const normalizeDate = (date: unknown) => (date instanceof Date && !Number.isNaN(date.getTime()) ? date : null);

export const normalizeValue = (range?: DateRange | null) => ({
  startDate: normalizeDate(range?.startDate),
  endDate: normalizeDate(range?.endDate),
});

export const startOfDay = (date: Date) => dayjs(date).startOf('day').toDate();
export const endOfDay = (date: Date) => dayjs(date).endOf('day').toDate();

/** A day that its month lacks rolls over into the next, where dayjs would stop at the month's end. */
export function addSpan(date: Date, span: DateSpan, sign: 1 | -1 = 1): Date {
  // A number is elapsed time and not calendar days: where the clocks change, 24 hours end at
  // another hour of the day.
  if (typeof span === 'number') return new Date(date.getTime() + span * sign);
  const { years = 0, months = 0, weeks = 0, days = 0 } = span;
  // The setters change the date in place, so they work on a copy. Each starts from what the one
  // before left: 31 January 2026 plus a month and a day becomes 3 March, then 4 March, whereas
  // days first would give 1 March.
  const moved = new Date(date);
  moved.setFullYear(moved.getFullYear() + years * sign);
  moved.setMonth(moved.getMonth() + months * sign);
  moved.setDate(moved.getDate() + (weeks * 7 + days) * sign);
  return moved;
}

/**
 * A missing date sets no bound, so the other one is taken; with both missing the result is
 * `undefined`.
 */
const latestDate = (one?: Date, other?: Date) => (!one || (other && other > one) ? other : one);
const earliestDate = (one?: Date, other?: Date) => (!one || (other && other < one) ? other : one);

/** The days that can still join a range. */
export function getPickerBounds({ startDate, endDate }: DateRange, { minimumDate, maximumDate, max }: DateRangeLimits) {
  // The range can grow at either side, so the lower bound is measured back from its end and the
  // upper one forward from its start. From 10 to 12 May with at most six days, that leaves the 6th
  // to the 16th. If one end is missing, the other serves for both.
  const reach = (anchor: Date | null | undefined, sign: 1 | -1) => (anchor && max !== undefined ? addSpan(anchor, max, sign) : undefined);
  return {
    lower: latestDate(minimumDate, reach(endDate ?? startDate, -1)),
    upper: earliestDate(maximumDate, reach(startDate ?? endDate, 1)),
  };
}

export const dateRangeValidationConstraints = {
  startRequired: 'start-required',
  endRequired: 'end-required',
  startEmpty: 'start-empty',
  endEmpty: 'end-empty',
} as const;

type ConstraintName = (typeof dateRangeValidationConstraints)[keyof typeof dateRangeValidationConstraints];

export type DateRangeConstraint = ConstraintName | { type: ConstraintName; message?: string };

/**
 * `isSet` is the state the end must have, so one comparison serves the required and the empty
 * rules alike.
 */
const constraintRules: Record<ConstraintName, { end: keyof DateRange; isSet: boolean; message: string }> = {
  'start-required': { end: 'startDate', isSet: true, message: '请选择开始时间' },
  'end-required': { end: 'endDate', isSet: true, message: '请选择结束时间' },
  'start-empty': { end: 'startDate', isSet: false, message: '开始时间必须为空' },
  'end-empty': { end: 'endDate', isSet: false, message: '结束时间必须为空' },
};

function validateConstraint(range: DateRange, constraint: DateRangeConstraint) {
  const { type, message } = typeof constraint === 'string' ? { type: constraint, message: undefined } : constraint;
  const rule = constraintRules[type];
  // `end-empty` with an end date compares true with false and gives its message. A type that the
  // table lacks finds no rule and passes.
  return rule && Boolean(range[rule.end]) !== rule.isSet ? (message ?? rule.message) : undefined;
}

function validateLimits({ startDate: start, endDate: end }: DateRange, { min, max, minimumDate, maximumDate }: DateRangeLimits) {
  for (const [name, date] of [
    ['开始时间', start],
    ['结束时间', end],
  ] as const) {
    if (date && minimumDate && date < minimumDate) return `${name}不能早于最小可选时间`;
    if (date && maximumDate && date > maximumDate) return `${name}不能晚于最大可选时间`;
  }
  // With an end missing there is no length to measure. Whether it may be missing is up to the
  // constraints.
  if (!start || !end) return undefined;
  if (start > end) return '开始时间不能晚于结束时间';
  // Compared to the millisecond: with a minimum of one day, an end at noon is too early for a
  // start at one o'clock the day before.
  if (min !== undefined && end < addSpan(start, min)) return '选择范围不能短于最短跨度';
  // Here the hour of the end does not count: from 1 May with six days, any time on the 7th still
  // passes.
  if (max !== undefined && end > endOfDay(addSpan(start, max))) return '选择范围不能长于最长跨度';
  return undefined;
}

/** Gives a message for a range that won't do. */
export type DateRangeRule = (range: DateRange, limits: DateRangeLimits) => string | undefined;

/** The message of the first rule that fails: the constraints, then the limits, then the caller's own. */
export const validateDateRange = (
  range: DateRange,
  limits: DateRangeLimits,
  constraints: readonly DateRangeConstraint[] = [],
  validate?: DateRangeRule,
) =>
  constraints.map(constraint => validateConstraint(range, constraint)).find(Boolean) ??
  validateLimits(range, limits) ??
  validate?.(range, limits);
