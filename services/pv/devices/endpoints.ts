import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { Id, Label, rowsOf, Shown } from '~/core/api/replyParts';
import { restRows } from '~/core/api/restRows';
import { carrying, plain } from '~/core/api/takes';

export interface PageRange {
  start: number;
  limit: number;
}

const InverterRecord = z.object({ id: Label, name: Label, status: Label, curfdl: Shown, gl: Shown, ljfdl: Shown, pl: Shown, t: Shown });
export type InverterRecord = z.infer<typeof InverterRecord>;

export const recordsOf = <T>(record: z.ZodType<T>) =>
  carrying(
    'records',
    z.object({ records: rowsOf(record) }).transform(({ records }) => records),
  );

export const getInverters = endpoint({
  ...restRows.querypvnbqlist,
  take: recordsOf(InverterRecord),
});

const BoxList = z
  .object({ hlxids: z.array(Id), hlxnames: z.array(Label).nullish() })
  .refine(({ hlxids, hlxnames }) => hlxnames || !hlxids.length)
  .transform(({ hlxids, hlxnames }) => hlxids.map((id, at) => ({ id, name: hlxnames?.[at] ?? '' })));

export const getCombinerBoxes = endpoint({ ...restRows.querypvhlxlist, take: plain(BoxList) });

const Readings = z.record(z.string(), Shown);
export type CombinerBoxRecord = z.infer<typeof Readings>;

export const getCombinerBoxDetail = endpoint({
  ...restRows.querypvhlxdetail,
  take: plain(z.object({ detail: Readings.nullish() }).catch({})),
});

const WeatherStationRecord = z.object({ fzd: Shown, fs: Shown, fx: Shown, hjwd: Shown, sd: Shown, qy: Shown }).catch({});
export type WeatherStationRecord = z.infer<typeof WeatherStationRecord>;

export const getWeather = endpoint({ ...restRows.querypvwqxdetail, take: plain(WeatherStationRecord) });
