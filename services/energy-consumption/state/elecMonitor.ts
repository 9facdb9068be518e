import { createReducer } from '@reduxjs/toolkit';
import type { Dayjs } from 'dayjs';

import { call } from '~/core/api/call';
import type { Shown } from '~/core/api/replyParts';
import { commonDateTypeConfig } from '~/core/energy/commonDateTypeConfig';
import { firstDay, lastDay } from '~/core/period/period';
import type { RootState } from '~/core/store/AppStore';
import { createAppAsyncThunk } from '~/core/store/asyncThunk';

import { getCurve, type CurvePoint } from './endpoints';

const PAGES = {
  ElecMonitor: { key: 'elecMonitor', curves: ['Load', 'Power'] },
  WaterMonitor: { key: 'waterMonitor', curves: ['Water'] },
  GasMonitor: { key: 'gasMonitor', curves: ['Gas'] },
} as const;

export type PageType = keyof typeof PAGES;
export type DateType = 'date' | 'month' | 'year';

export interface CurveSet {
  id?: string;
  /** The period as a text. */
  date?: string;
  eneType?: Shown;
  load?: CurvePoint[];
  power?: CurvePoint[];
}

export type ElecMonitorState = Record<(typeof PAGES)[PageType]['key'], CurveSet>;

const { getFormattedDate } = commonDateTypeConfig;

/** The step of a period's curve as the name of its query ends, and the period as it is sent. */
export function curveSpan(dateType: DateType, date: Dayjs) {
  if (dateType !== 'month') {
    const text = getFormattedDate(date, dateType);
    return dateType === 'year' ? { step: 'Month', year: text } : { step: 'Hour', date: text };
  }
  const month = { kind: dateType, start: date };
  return { step: 'Day', beginDate: firstDay(month), endDate: lastDay(month) };
}

interface Query {
  pageType: PageType;
  elementId: string;
  dateType: DateType;
  date: Dayjs;
  /** The code of the kind of water or gas. */
  eneType?: Shown;
}

/** Whoever starts another load of a page aborts the one before, so that only the newest is stored. */
export const loadElecMonitor = createAppAsyncThunk(
  'energy-consumption/loadElecMonitor',
  async ({ pageType, elementId, dateType, date, eneType }: Query, { signal }): Promise<CurveSet> => {
    const { step, ...span } = curveSpan(dateType, date);
    const curves = await Promise.all(
      PAGES[pageType].curves.map(curve =>
        call(getCurve, { type: `query${curve}For${step}`, nodeId: elementId, ...span, eneType }, { signal }),
      ),
    );
    const [load, power] = curves.includes(undefined) ? curves.map(() => []) : curves;
    return { id: elementId, date: getFormattedDate(date, dateType), eneType, load, power };
  },
);

export const elecMonitorReducer = createReducer<ElecMonitorState>({ elecMonitor: {}, waterMonitor: {}, gasMonitor: {} }, builder =>
  builder.addCase(loadElecMonitor.fulfilled, (state, { payload, meta }) => {
    state[PAGES[meta.arg.pageType].key] = payload;
  }),
);

export const ElecMonitorSelector = {
  /** The page's curves, if they are of this object and period. */
  data(state: RootState, { pageType, id, dateType, date }: Pick<Query, 'pageType' | 'dateType' | 'date'> & { id?: string }) {
    const held = state.energyConsumption.elecMonitor[PAGES[pageType].key];
    return held.id === id && held.date === getFormattedDate(date, dateType) ? held : undefined;
  },
};
