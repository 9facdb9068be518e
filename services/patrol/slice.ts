import { createReducer } from '@reduxjs/toolkit';

import { call } from '~/core/api/call';
import type { ReduxModule, RootState } from '~/core/store/AppStore';
import { AsyncSelectors, createAppAsyncThunk } from '~/core/store/asyncThunk';
import { resetReducer } from '~/core/store/resetReducer';
import type { Count } from '~/services/registry/count';

import { getPatrolTaskCount } from './endpoints';

interface PatrolState {
  distribution: {
    /** Of the current tasks; none before it was loaded. */
    count?: Count;
  };
}

declare module '~/core/store/AppStore' {
  interface RootState {
    patrol: PatrolState;
  }
}

/** Does nothing while the count is loading. */
export const loadPatrolCount = createAppAsyncThunk(
  'patrol/loadPatrolCount',
  (_: void, { signal }) => call(getPatrolTaskCount, undefined, { signal }),
  { condition: (_, { getState }) => !PatrolSelector.isLoadingPatrolCount(getState()) },
);

export const PatrolSelector = {
  patrol: ({ patrol }: RootState) => patrol,
  taskCount: ({ patrol }: RootState) => patrol.distribution.count,
  isLoadingPatrolCount: (state: RootState): boolean => AsyncSelectors.isActionPending(state, loadPatrolCount),
};

const initialState: PatrolState = { distribution: {} };

export const patrolReducer = resetReducer(
  createReducer(initialState, builder =>
    builder.addCase(loadPatrolCount.fulfilled, (state, { payload }) => {
      state.distribution.count = payload;
    }),
  ),
);

export const patrolModule: ReduxModule = { namespace: 'patrol', reducer: patrolReducer, ofUser: true };
