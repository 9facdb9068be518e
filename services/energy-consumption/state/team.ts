import { createReducer } from '@reduxjs/toolkit';

import { call } from '~/core/api/call';
import type { RootState } from '~/core/store/AppStore';
import { AsyncSelectors, createAppAsyncThunk } from '~/core/store/asyncThunk';

import { getTeams, getTeamsOfMonth, type Team } from './endpoints';

export type TeamState = Record<string, Team[]>;

const getTeamStateKey = (factoryId: string, month?: string) => (month ? `${factoryId}_${month}` : factoryId);

const LOAD = 'energy-consumption/loadTeams';

/** With a month ("YYYY-MM") the teams that are planned for it, else all. */
export const loadTeams = createAppAsyncThunk(
  LOAD,
  ({ factoryId, date }: { factoryId: string; date?: string }, { signal }) =>
    call(date ? getTeamsOfMonth : getTeams, { facid: factoryId, time: date }, { signal }),
  { condition: (args, { getState }) => !AsyncSelectors.isActionPending(getState(), LOAD, args) },
);

export const teamReducer = createReducer<TeamState>({}, builder =>
  builder.addCase(loadTeams.fulfilled, (state, { payload, meta: { arg } }) => {
    state[getTeamStateKey(arg.factoryId, arg.date)] = payload;
  }),
);

export const TeamSelectors = {
  teams: (state: RootState, factoryId: string, month?: string) => state.energyConsumption.team[getTeamStateKey(factoryId, month)],
};
