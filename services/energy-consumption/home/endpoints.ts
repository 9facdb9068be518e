import { z } from 'zod';

import { Shown } from '~/core/api/replyParts';
import { plain } from '~/core/api/takes';
import { facEnergyRow } from '~/core/energy/operationRows';
import { readFigure } from '~/core/figure/readFigure';

const parseRecord = (fee: Record<string, Shown>) => ({
  elec: [fee.ele1, fee.ele2, fee.ele3, fee.ele4].map(readFigure),
  charge: [fee.fee1, fee.fee2, fee.fee3, fee.fee4].map(readFigure),
  elecAmount: readFigure(fee.elet),
  chargeAmount: readFigure(fee.feet),
  averageCharge: fee.avgdj,
  overPercentCustomer: fee.avgdjpmpct,
});
export type FeeRecord = ReturnType<typeof parseRecord>;

/** Of today, this month or this year. */
export const getFee = facEnergyRow<{ facid?: string; daytype: string }>('querygcfee').giving(
  plain(z.object({ facfee: z.record(z.string(), Shown) }).transform(reply => parseRecord(reply.facfee))),
);
