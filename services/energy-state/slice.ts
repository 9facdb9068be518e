import { createReducer } from '@reduxjs/toolkit';

import type { ReduxModule } from '~/core/store/AppStore';
import { byId } from '~/core/tools/byId';

import { stored } from './state/actions';
import { energyReducer } from './state/energySlice';
import { energyStateSaga } from './state/energyStateSaga';
import { dayGroups, monthGroups } from './state/groups';
import type { OrgEnergyState, SettleDays } from './state/records';

/** The organisations' records stand beside the settlement days, under their numbers. */
type EnergyState = { monthInitial: SettleDays } & Record<string, OrgEnergyState | undefined>;

declare module '~/core/store/AppStore' {
  interface RootState {
    energyState: EnergyState;
  }
}

const initialState: EnergyState = Object.assign(byId<never>(), { monthInitial: {} });

function change(state: EnergyState, { orgNo }: { orgNo: string }, fields: OrgEnergyState) {
  state[orgNo] = { ...state[orgNo], ...fields };
}

const energyStateReducer = createReducer(initialState, builder =>
  builder
    .addCase(stored.monthInitial, (state, { payload }) => void (state.monthInitial = payload))
    .addCase(stored.pending, (state, { meta, payload }) => change(state, meta, { pending: payload }))
    .addCase(stored.error, (state, { meta, payload }) => change(state, meta, { error: payload }))
    .addCase(stored.range, (state, { meta, payload }) => change(state, meta, { [meta.range]: { dateRange: meta.dateRange, ...payload } }))
    .addCase(stored.latestLoad, (state, { meta, payload }) => change(state, meta, { latestLoad: payload }))
    .addCase(stored.electricLoad, (state, { meta, payload: data }) =>
      change(state, meta, { electricLoad: { data, group: dayGroups(data) } }),
    )
    .addCase(stored.electricLoadStatistics, (state, { meta, payload: data }) =>
      change(state, meta, { electricLoadStatistics: { data, group: monthGroups(data) } }),
    ),
);

/** Each customer's energy and bill by period, and its loads. */
export const energyStateModule: ReduxModule = {
  namespace: 'energyState',
  reducer: energyStateReducer,
  saga: energyStateSaga,
  ofUser: true,
};

/** What the legacy business service computes for a customer. */
export const energyModule: ReduxModule = { namespace: 'energy', reducer: energyReducer, ofUser: true };
