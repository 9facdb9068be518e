import { refuse, type Call } from '../../answer';
import { DAY } from '../../world/clock';

/** A week, a month and a year, reckoned back from now: no period begins with nothing in it. */
const DAYS = [7, 30, 365];

/** Tells the records that were made within the call's `dateLimit`. Without one, all are. */
export function inDateLimit({ args, number }: Call) {
  const days = args.dateLimit == null ? Infinity : (DAYS[number('dateLimit')] ?? refuse('未知的时间范围'));
  const from = Date.now() - days * DAY;
  return ({ createdAt }: { createdAt: number }) => createdAt >= from;
}
