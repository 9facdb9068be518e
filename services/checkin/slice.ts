import { createAction, createReducer } from '@reduxjs/toolkit';
import dayjs from 'dayjs';

import type { ReduxModule, RootState } from '~/core/store/AppStore';
import { resetReducer } from '~/core/store/resetReducer';

interface LastRecord {
  /** The server's date and time, or milliseconds after a check-in from this phone. */
  time: string | number;
}

interface CheckInState {
  /** Of the day of the last check-in; none before it was loaded. */
  count?: number;
  lastRecord?: LastRecord;
  /** The user may see the check-ins of others. */
  isManager?: boolean;
}

declare module '~/core/store/AppStore' {
  interface RootState {
    'check-in': CheckInState;
  }
}

export const CheckInActions = {
  setLastInfo: createAction<{ count: number; lastRecord?: LastRecord }>('CHECK_IN_LAST_INFO'),
  record: createAction<LastRecord>('CHECK_IN_RECORD'),
  setIsManager: createAction<boolean>('CHECK_IN_SET_IS_MANAGER'),
};

const root = (state: RootState) => state['check-in'];

/** Nothing where only that of an earlier day is known. */
const countOn = (day: LastRecord['time'], { count, lastRecord }: CheckInState) =>
  count && lastRecord && !dayjs(lastRecord.time).isSame(day, 'day') ? undefined : count;

export const CheckInSelectors = {
  root,
  /** Of today. */
  count: (state: RootState) => countOn(Date.now(), root(state)),
  lastRecord: (state: RootState) => root(state).lastRecord,
  isManager: (state: RootState) => root(state).isManager,
};

const checkInReducer = resetReducer(
  createReducer<CheckInState>({}, builder =>
    builder
      .addCase(CheckInActions.setLastInfo, (state, { payload: { count, lastRecord } }) => ({ ...state, count, lastRecord }))
      .addCase(CheckInActions.record, (state, { payload }) => ({
        ...state,
        count: (countOn(payload.time, state) ?? 0) + 1,
        lastRecord: payload,
      }))
      .addCase(CheckInActions.setIsManager, (state, { payload }) => ({ ...state, isManager: payload })),
  ),
);

export const checkInModule: ReduxModule = { namespace: 'check-in', reducer: checkInReducer, ofUser: true };
