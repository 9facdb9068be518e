import { z } from 'zod';

import { figure, text } from '~/core/workflow/fieldSchemas';

const place = { yhmc: figure, yhmcName: text, pds: figure, pdsName: text };

/** Fields that the app doesn't know travel back as they came: the server knows the meter by one of them. */
export const MeterRecord = z.looseObject({
  ...place,
  pg: figure,
  pgName: text,
  meteraddr: text,
  metermodelId: text,
  metermodel: text,
  metername: text,
  td: figure,
  tdName: text,
  dcuid: figure,
  dcuname: text,
  ct: figure,
  pt: figure,
});
export type MeterRecord = z.infer<typeof MeterRecord>;

export const DcuRecord = z.looseObject({ ...place, dcuname: text, dcuaddr: text, zdxhId: figure, zdxh: text });
export type DcuRecord = z.infer<typeof DcuRecord>;
