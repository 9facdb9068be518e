import { z, type ZodType } from 'zod';

import { call } from '~/core/api/call';
import { Label, listIn, Shown } from '~/core/api/replyParts';
import { plain } from '~/core/api/takes';
import { spaceEnergyRow } from '~/core/energy/operationRows';
import type { Loader } from '~/core/query/useRequest';

import { Compared, Share, type PeriodQuery } from '../charts';

const getShares = spaceEnergyRow<PeriodQuery>('queryDeptEnergyInfo').giving(plain(listIn('deptenergyinfo', Share)));
const getComparison = spaceEnergyRow<PeriodQuery>('queryDeptEnergyThb').giving(plain(listIn('thbfxdata', Compared)));

export interface DepartmentOverview {
  shares: Share[];
  comparison: z.infer<typeof Compared>[];
}

export const loadOverview: Loader<PeriodQuery, DepartmentOverview> = {
  name: 'architecture/departments',
  load: async (query, options) => ({
    shares: await call(getShares, query, options),
    comparison: await call(getComparison, query, options),
  }),
};

const Rank = z.object({ deptname: Label, v: Shown.transform(value => value || 0), time: Label });
export type Rank = z.infer<typeof Rank>;

export const getRanking = spaceEnergyRow<PeriodQuery & { eletype: number; zbtype: number }>('querySpaceDeptRank').giving(
  plain(listIn('deptrankdata', Rank)),
);

type CheckQuery = PeriodQuery & { deptid: string };

const QuotaCell = z.object({ date: Label, v: Shown, type: Label });
export type QuotaCell = z.infer<typeof QuotaCell>;

/** A null is no calendar, and fails. */
export const getQuotaCells = spaceEnergyRow<CheckQuery>('initDeptEnergydedb').giving(
  plain(z.object({ deptdedata: z.array(QuotaCell).default([]) }).transform(reply => reply.deptdedata)),
);

/** A missing list draws the axes alone, a null nothing. */
const pointsIn = <Point>(field: string, point: ZodType<Point>) =>
  plain(z.object({ [field]: z.array(point).nullable().default([]) }).transform(reply => reply[field]));

const LoadPoint = z.object({ date: Label, cur: Shown, bz: Shown });
export type LoadPoint = z.infer<typeof LoadPoint>;

export const getLoadPoints = spaceEnergyRow<CheckQuery>('initDeptEnergyDeChart').giving(pointsIn('deptdedata', LoadPoint));

const IndicatorPoint = z.object({ time: Label, zbz: Shown, qybz: Shown, best: Shown });
export type IndicatorPoint = z.infer<typeof IndicatorPoint>;

export const getIndicators = spaceEnergyRow<CheckQuery & { zbtype: number }>('queryDeptEnergyKhZb').giving(
  pointsIn('deptkhzbdata', IndicatorPoint),
);
