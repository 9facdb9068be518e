import { z } from 'zod';

import { Label, listOf, Shown } from '~/core/api/replyParts';
import { plain } from '~/core/api/takes';
import { facEnergyRow } from '~/core/energy/operationRows';

/** One for all categories, or one for each. */
const Reference = z.union([z.array(Shown), Shown]).optional();

const Indicator = z.object({
  status: Label,
  unit: Label,
  cats: listOf(Label),
  datas: listOf(Shown),
  /** The best there has been; then the reasonable and the advanced value, as elements and as devices name them. */
  lszy: Reference,
  qyzb: Reference,
  hyzb: Reference,
  qyzbs: Reference,
  hyzbs: Reference,
});
export type Indicator = z.infer<typeof Indicator>;

export interface IndicatorQuery {
  daytype: string;
  time: string;
  cpid?: string;
  sbid?: string;
  classname: string;
}

export const indicatorRow = (invokemethod: string) => facEnergyRow<IndicatorQuery>(invokemethod).giving(plain(Indicator));
