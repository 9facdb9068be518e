import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { Label, Shown } from '~/core/api/replyParts';
import { restRow } from '~/core/api/restRows';
import { listUnlessRefused } from '~/core/api/takes';

const Day = z.object({ statisticDate: Label, allEpower: Shown, varhEpower: Shown, dddf: Shown, avgPrice: Shown });
export type Day = z.infer<typeof Day>;

export const getDays = endpoint({
  ...restRow<{ subburoNo: string; start: number; limit: number; startDate: null; endDate: null }>(
    '/QVZ/pdops/QueryDaysEpowerAndChargeList',
  ),
  take: listUnlessRefused(Day, { listWins: true }),
});
