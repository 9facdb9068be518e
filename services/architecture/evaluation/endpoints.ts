import { z } from 'zod';

import { Label, listIn, Shown } from '~/core/api/replyParts';
import { plain } from '~/core/api/takes';
import { spaceEnergyRow } from '~/core/energy/operationRows';

const Benchmark = z.object({ name: Label, eleperarea: Shown, avg: Shown, color: Label });
export type Benchmark = z.infer<typeof Benchmark>;

/** Takes the reasonable, the advanced and the building's own value. */
export const getBenchmarks = spaceEnergyRow<{ hlz: number; xjz: number; jzz: number }>('querySpaceElectricStatusAssess').giving(
  plain(listIn('ynxzpgdata', Benchmark)),
);
