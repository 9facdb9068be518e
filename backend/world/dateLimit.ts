import { refuse } from '../answer';
import { DAY, startOfDay, timeOf, wallClock } from './clock';

/** When the period began that a call names as `dateLimit`: this week (0) from its Monday, this month (1) or this year (2). */
export function startOfDateLimit(dateLimit: number) {
  const now = wallClock();
  const starts = [startOfDay() - ((now.day() + 6) % 7) * DAY, timeOf(now.startOf('month')), timeOf(now.startOf('year'))];
  return starts[dateLimit] ?? refuse('时间范围不正确');
}

/**
 * What the ages of the demo's open records are multiplied by, so that the oldest lies within this week and this month.
 * Of some figures of the statistics only the count has a period, of others only the list: so both find the same records.
 */
export function shareOfAge(oldest: number) {
  const run = Date.now() - Math.max(startOfDateLimit(0), startOfDateLimit(1));
  return Math.min(run / oldest, 1);
}
