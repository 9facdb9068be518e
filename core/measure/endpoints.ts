import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { namedCall } from '~/core/api/legacyCall';
import { AsText, listOf, LooseText, TextOrNumber } from '~/core/api/replyParts';
import { plain } from '~/core/api/takes';
import { resourceEndpoint } from '~/core/equipment/legacy/endpoints';
import type { MeasureConfig } from '~/core/store/measure';
import type { Id } from '~/core/store/resource/archive';

/** The points that are set up for a device. */
export const getMeasureConfig = resourceEndpoint<{ devId: Id }, MeasureConfig[]>(
  'getMeasureConfig',
  listOf(z.looseObject({ measureTag: AsText, name: LooseText, className: LooseText })),
);

const HistoryPoint = z.tuple([z.number(), TextOrNumber.nullable()]);
/** The time in milliseconds, and the value. */
export type HistoryPoint = z.infer<typeof HistoryPoint>;

/** One tag's values between two times in milliseconds. */
export const getMeasureData = endpoint({
  name: 'measure-data',
  via: 'legacy',
  send: ({ devId, tag, start, end }: { devId: Id; tag: string; start: number; end: number }) =>
    namedCall('measure_data', { devId: String(devId), tag, start: String(start), end: String(end) }),
  take: plain(listOf(HistoryPoint)),
  timeout: 15_000,
});
