import { createReducer } from '@reduxjs/toolkit';

import { call } from '~/core/api/call';
import type { Shown } from '~/core/api/replyParts';
import type { RootState } from '~/core/store/AppStore';
import { createAppAsyncThunk } from '~/core/store/asyncThunk';

import { getTeamDays } from './endpoints';

/** A team's month, day by day. */
export interface TeamChartData {
  category: string[];
  /** Follows "kWh" on the axis of the use per product. */
  dwcpDW: string;
  /** Use per product, use per output value, efficiency. */
  data0: Shown[][];
  /** Electricity used, and its quota. */
  data1: Shown[][];
}

export type TeamAccessState = Record<string, TeamChartData>;

const keyOf = (factoryId: string, month: string, teamId: string) => [factoryId, month, teamId].join('_');

export const loadTeamAccess = createAppAsyncThunk(
  'energy-consumption/loadTeamAccess',
  async ({ factoryId, date, teamId }: { factoryId: string; date: string; teamId: string }, { signal }): Promise<TeamChartData> => {
    const days = await call(getTeamDays, { facid: factoryId, time: date, bzid: teamId }, { signal });
    const seriesOf = (...fields: (keyof (typeof days)[number])[]) => fields.map(field => days.map(day => day[field]));
    return {
      category: days.map(day => day.date),
      dwcpDW: days[0]?.dw ?? '',
      data0: seriesOf('dwcpnh', 'wycznh', 'scxl'),
      data1: seriesOf('sjdl', 'dedl'),
    };
  },
);

export const teamAccessReducer = createReducer<TeamAccessState>({}, builder =>
  builder.addCase(loadTeamAccess.fulfilled, (state, { payload, meta: { arg } }) => {
    state[keyOf(arg.factoryId, arg.date, arg.teamId)] = payload;
  }),
);

export const TeamAccessSelector = {
  chartData: (state: RootState, factoryId: string | undefined, month: string, teamId: string | undefined) =>
    factoryId && teamId ? state.energyConsumption.teamAccess[keyOf(factoryId, month, teamId)] : undefined,
};
