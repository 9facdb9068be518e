import dayjs from 'dayjs';
import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { entity } from '~/core/api/takes';

const OptionalText = z.string().nullish();

const MeasureHistory = z.object({
  data: z.array(z.object({ time: OptionalText, value: OptionalText })),
  max: OptionalText,
  mmax: OptionalText,
  min: OptionalText,
  mmin: OptionalText,
});
export type MeasureHistory = z.infer<typeof MeasureHistory>;

export interface MeasureHistoryParams {
  deviceId: number | string;
  measureTag: string;
  startDate: Date;
  endDate: Date;
}

const timeText = (date: Date) => dayjs(date).format('YYYY-MM-DD HH:mm:ss');

export const getDeviceMeasureHistory = endpoint({
  name: ['device-measure', 'history'],
  via: 'micro',
  path: 'tqfcommon-microservice-business/common/queryHisMeasureData2',
  send: ({ deviceId, measureTag, startDate, endDate }: MeasureHistoryParams) => ({
    query: { id: deviceId, measuretag: measureTag, dateStrstart: timeText(startDate), dateStrend: timeText(endDate) },
  }),
  take: entity(MeasureHistory),
});

export const getDeviceMeasureHistoryInHighPrecision = endpoint({
  ...getDeviceMeasureHistory,
  name: ['device-measure', 'history', 'high-precision'],
  path: 'externormal-microservice-business/common/queryRealTimeHisMeasureData',
});
