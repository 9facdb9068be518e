import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { namedCall } from '~/core/api/legacyCall';
import { AsNumber, givenListIn, Label, listOf, Shown } from '~/core/api/replyParts';
import { restRow } from '~/core/api/restRows';
import { plain, result } from '~/core/api/takes';
import { resourceEndpoint } from '~/core/equipment/legacy/endpoints';
import type { Id } from '~/core/store/resource/archive';

const figures = result(0, z.record(z.string(), z.unknown()));

export const getDayFigures = endpoint({
  ...restRow<{ subburoNo: string; date: string }>('/QVZ/pdops/QueryDayEpowerAndChargeData'),
  take: figures,
});

export const getDaysFigures = endpoint({
  ...restRow<{ subburoNo: string; startDate: string; endDate: string }>('/QVZ/pdops/QueryDaysEpowerAndChargeData'),
  take: figures,
});

/** A code's value is an organisation, its name the day of the month. */
export const getSettleDayCodes = resourceEndpoint<['SETTLE_DAY'], { name: string; value: string }[]>(
  'getCodeList',
  givenListIn('SETTLE_DAY', z.object({ name: Label, value: Label })),
);

/** A record for each day between two times in milliseconds. */
export const getLoadStatistics = endpoint({
  name: 'electric-load-statistics',
  via: 'legacy',
  send: ({ devId, start, end }: { devId: Id; start: number; end: number }) =>
    namedCall('electric_load_statistics', { devId: String(devId), start: String(start), end: String(end) }),
  take: plain(listOf(z.looseObject({ date: AsNumber, min: Shown, max: Shown, avg: Shown, minTime: Shown, maxTime: Shown }))),
  timeout: 15_000,
});
