import { createAction } from '@reduxjs/toolkit';

import type { AppDispatch } from '~/core/store/AppStore';

import type { EnergyStateRange } from './periodDates';
import type { DailyLoad, LatestLoad, LoadPoint, PeriodFigures, SettleDays } from './records';

const ofOrg = <Payload>(orgNo: string, payload: Payload) => ({ payload, meta: { orgNo } });

interface RangeRequest {
  orgNo: string;
  range: EnergyStateRange;
  cb?: (outcome: PromiseSettledResult<void>) => void;
}

/** Dropped while the organisation's overview is loading. */
export const loadOrgEnergyState = createAction('energyState/load#request', (orgNo: string) => ofOrg(orgNo, undefined));

export const rangeRequested = createAction('energyState/range#request', (meta: RangeRequest) => ({ payload: undefined, meta }));

/** Joins a running load of the same period, and ends as that does. */
export const loadOrgEnergyStateRange = (orgNo: string, range: EnergyStateRange) => (dispatch: AppDispatch) =>
  new Promise<void>((resolve, reject) => {
    dispatch(rangeRequested({ orgNo, range, cb: outcome => (outcome.status === 'fulfilled' ? resolve() : reject(outcome.reason)) }));
  });

export const stored = {
  pending: createAction('energyState/load#pending', ofOrg<boolean>),
  error: createAction('energyState/load#error', ofOrg<unknown>),
  range: createAction(
    'energyState/range',
    (meta: { orgNo: string; range: EnergyStateRange; dateRange: string[] }, payload: PeriodFigures) => ({ payload, meta }),
  ),
  monthInitial: createAction<SettleDays>('energyState/monthInitial'),
  electricLoad: createAction('energyState/electricLoad', ofOrg<LoadPoint[]>),
  electricLoadStatistics: createAction('energyState/electricLoadStatistics', ofOrg<DailyLoad[]>),
  latestLoad: createAction('energyState/latestLoad', ofOrg<LatestLoad>),
};
