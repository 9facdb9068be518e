import { createReducer } from '@reduxjs/toolkit';

import { call } from '~/core/api/call';
import type { ReduxModule, RootState } from '~/core/store/AppStore';
import { AsyncSelectors, createAppAsyncThunk } from '~/core/store/asyncThunk';
import { resetReducer } from '~/core/store/resetReducer';
import type { Count } from '~/services/registry/count';

import { getRepairTaskCount } from './endpoints';

interface RepairTaskState {
  /** Of the unfinished orders; none before it was loaded. */
  count?: Count;
}

declare module '~/core/store/AppStore' {
  interface RootState {
    repairTask: RepairTaskState;
  }
}

/** Takes the number of the organisation. Does nothing while the count is loading. */
export const loadRepairCount = createAppAsyncThunk(
  'repair/loadRepairCount',
  (buroNo: string | undefined, { signal }) => call(getRepairTaskCount, buroNo, { signal }),
  { condition: (_, { getState }): boolean => !AsyncSelectors.isActionPending(getState(), loadRepairCount) },
);

export const RepairTaskSelectors = {
  repairCount: ({ repairTask }: RootState) => repairTask.count,
};

const initialState: RepairTaskState = {};

export const repairTaskReducer = resetReducer(
  createReducer(initialState, builder =>
    builder.addCase(loadRepairCount.fulfilled, (state, { payload }) => {
      state.count = payload;
    }),
  ),
);

export const repairModule: ReduxModule = { namespace: 'repairTask', reducer: repairTaskReducer, ofUser: true };
