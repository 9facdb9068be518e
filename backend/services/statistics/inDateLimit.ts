import { refuse, type Call } from '../../answer';
import { DAY, startOfDay, timeOf, wallClock } from '../../world/clock';

/** When this week, this month and this year began. A week begins on Monday. */
const beginnings = [
  () => startOfDay() - ((wallClock().day() + 6) % 7) * DAY,
  () => timeOf(wallClock().startOf('month')),
  () => timeOf(wallClock().startOf('year')),
];

/** Tells the records that were made within the call's `dateLimit`. Without one, all are. */
export function inDateLimit({ args, number }: Call) {
  const from = args.dateLimit == null ? 0 : (beginnings[number('dateLimit')]?.() ?? refuse('未知的时间范围'));
  return ({ createdAt }: { createdAt: number }) => createdAt >= from;
}
