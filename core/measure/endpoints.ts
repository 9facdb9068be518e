import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { namedCall } from '~/core/api/legacyCall';
import { LooseText } from '~/core/api/replyParts';
import { plain } from '~/core/api/takes';
import { resourceEndpoint } from '~/core/equipment/legacy/endpoints';
import type { MeasureConfig } from '~/core/store/measure';
import type { Id } from '~/core/store/resource/archive';

/** The points that are set up for a device. */
export const getMeasureConfig = resourceEndpoint<{ devId: Id }, MeasureConfig[]>(
  'getMeasureConfig',
  z.array(z.looseObject({ measureTag: z.string(), name: LooseText, className: LooseText })),
);

const HistoryPoint = z.tuple([z.number(), z.union([z.number(), z.string()]).nullable()]);
/** The time in milliseconds, and the value. */
export type HistoryPoint = z.infer<typeof HistoryPoint>;

/** One tag's values between two times in milliseconds. */
export const getMeasureData = endpoint({
  name: 'measure-data',
  via: 'legacy',
  send: ({ devId, tag, start, end }: { devId: Id; tag: string; start: number; end: number }) =>
    namedCall('measure_data', { devId: String(devId), tag, start: String(start), end: String(end) }),
  take: plain(z.array(HistoryPoint)),
  timeout: 15_000,
});
