import type { Dayjs } from 'dayjs';
import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { Label, listOf } from '~/core/api/replyParts';
import { restRow } from '~/core/api/restRows';
import { assertDataStatus, plain } from '~/core/api/takes';

export type Mode = 'day' | 'month' | 'year';

const SettleDay = z.object({ result: Label.transform(text => Number.parseInt(text, 10)).pipe(z.number()) });

export const getSettleDay = endpoint({
  ...restRow<{ subBuro: string }>('/QVZ/common/querySettleDayInfo'),
  take: reply => plain(SettleDay)(assertDataStatus(0)(reply)).result,
});

/** What is no number is a gap. */
const Points = listOf(z.number().optional().catch(undefined));
const ranges = { maxLoadPoints: Points, minLoadPoints: Points, avgLoadPoints: Points };

const LoadPoints = z.object({
  dayPointsList: listOf(z.object({ statDay: Label, points: Points })),
  monthPointsList: listOf(z.object({ startDate: z.union([z.string(), z.number()]), ...ranges })),
  yearPointsList: listOf(z.object({ statYear: Label, ...ranges })),
});
export type LoadPoints = z.infer<typeof LoadPoints>;

const askedBy = {
  day: { field: 'day', format: 'YYYY-MM-DD', natural: 'dayPoints', settled: 'dayPoints' },
  month: { field: 'month', format: 'YYYY-MM-DD', natural: 'normalMonthPoints', settled: 'settleMonthPoints' },
  year: { field: 'statYear', format: 'YYYY', natural: 'normalYearPoints', settled: 'settleYearPoints' },
};

/** With a settlement day, months and years are those of the bills. */
export function pointsRequest(orgNo: string, mode: Mode, date: Dayjs, settleDay?: number) {
  const { field, format, natural, settled } = askedBy[mode];
  const json = { subburos: [orgNo], [field]: date.format(format), settleDay: mode === 'day' ? undefined : settleDay };
  return { method: settleDay === undefined ? natural : settled, json };
}

type PointsRequest = ReturnType<typeof pointsRequest>;

export const getLoadPoints = endpoint({
  name: 'load-points',
  via: 'olderService',
  path: ({ method }: PointsRequest) => `pdops-openservice/load/subburo/${method}`,
  send: ({ json }: PointsRequest) => ({ json }),
  take: plain(LoadPoints),
});
