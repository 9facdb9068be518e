import { z } from 'zod';

import { Label, Shown } from '~/core/api/replyParts';

import type { daytypeAndTime } from '../commonDateTypeConfig';

export const DeviceRankRow = z.object({ time: Shown, sbmc: Label, ele: Shown, facele: Shown, pct: Shown });
export type DeviceRankRow = z.infer<typeof DeviceRankRow>;

/** The two areas send the unit's id under different names. */
export type RankingQuery<UnitName extends string> = Partial<Record<UnitName, string>> & ReturnType<typeof daytypeAndTime>;
