import { refuse } from '../answer';
import { DAY, startOfDay, timeOf, wallClock } from './clock';

/** When the period began that a call names as `dateLimit`: this week (0) from its Monday, this month (1) or this year (2). */
export function startOfDateLimit(dateLimit: number) {
  const now = wallClock();
  const starts = [startOfDay() - ((now.day() + 6) % 7) * DAY, timeOf(now.startOf('month')), timeOf(now.startOf('year'))];
  return starts[dateLimit] ?? refuse('时间范围不正确');
}
