import type { Call } from '../../answer';
import { startOfDateLimit } from '../../world/dateLimit';

/** Tells the records that were made within the call's `dateLimit`. Without one, all are. */
export function inDateLimit({ args, number }: Call) {
  const from = args.dateLimit == null ? 0 : startOfDateLimit(number('dateLimit'));
  return ({ createdAt }: { createdAt: number }) => createdAt >= from;
}
