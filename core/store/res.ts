/*
 * Keeps two sets of figures under `res`: concentrator counts, loaded by a saga, and the
 * `fireRelevant` reply, loaded by a thunk. A count request is picked up by `resSaga`, which marks
 * the organisation as pending, fetches, stores the reply and clears the mark. The thunk hands its
 * request a result action that the second reducer merges.
 */
import { combineReducers, createAction, createReducer } from '@reduxjs/toolkit';
import { call, put, select, takeEvery } from 'typed-redux-saga';

import { AuthRequest } from '~/core/api/legacy/AuthRequest';
import { BusinessRequest } from '~/core/api/legacy/BusinessRequest';
import { MODULE } from '~/core/api/legacy/codes';

import type { AppDispatch, RootState } from './AppStore';
import { ownOrgNo } from './resource/archive';

type Fields = Record<string, unknown>;

const dcuActions = {
  request: createAction('resource/dcu/load#request', (rootOrgNo?: string) => ({ payload: undefined, meta: { rootOrgNo } })),
  pending: createAction('resource/dcu/load#pending', (orgNo: string, payload: boolean) => ({ payload, meta: { orgNo } })),
  success: createAction('resource/dcu/load#success', (rootOrgNo: string, payload: Fields) => ({ payload, meta: { rootOrgNo } })),
};
const fireRelevantLoaded = createAction<Fields>('resource/fireRelevant');

export const DcuActions = {
  /** Counts the concentrators of an organisation, or else of the user's own. */
  loadCount: dcuActions.request,
};

export const FireRelevantActions = {
  // Dispatches nothing and returns undefined when no organisation number is known for the user, as
  // before sign-in.
  loadRelevant: () => (dispatch: AppDispatch, getState: () => RootState) =>
    ownOrgNo(getState()) ? dispatch(new AuthRequest<Fields>('org_fire_relevant', 'json').result(fireRelevantLoaded)) : undefined,
};

export const dcuReducer = createReducer({ countPending: {} as Record<string, boolean>, count: {} as Fields }, builder =>
  builder
    .addCase(dcuActions.pending, (state, { payload, meta }) => {
      state.countPending[meta.orgNo] = payload;
    })
    .addCase(dcuActions.success, (state, { payload }) => {
      // Merges into what is there, so entries of earlier replies stay unless the new one has the
      // same keys. Direct assignment works because `createReducer` passes a draft.
      Object.assign(state.count, payload);
    }),
);

export const fireRelevantReducer = createReducer({} as Fields, builder =>
  builder.addCase(fireRelevantLoaded, (state, { payload }) => {
    Object.assign(state, payload);
  }),
);

export const resReducer = combineReducers({ dcu: dcuReducer, fireRelevant: fireRelevantReducer });

/**
 * Adds `res` to the type of the root state only; the reducer itself still has to be mounted under
 * that name.
 */
declare module '~/core/store/AppStore' {
  interface RootState {
    res: ReturnType<typeof resReducer>;
  }
}

function* loadCount({ meta }: ReturnType<typeof DcuActions.loadCount>) {
  // `??` falls back only on null or undefined, so an empty string is not replaced by the user's
  // organisation and ends the saga at the next check.
  const rootOrgNo = meta.rootOrgNo ?? (yield* select(ownOrgNo));
  if (!rootOrgNo) return;
  yield* put(dcuActions.pending(rootOrgNo, true));
  try {
    const request = BusinessRequest.setupJson<Fields>(MODULE.RESOURCE, 'getDcuCount', { rootOrgNo });
    yield* put(dcuActions.success(rootOrgNo, yield* call(() => request.fetch())));
  } catch {
    // A count is a detail beside a list: without it the list shows none.
  } finally {
    // Runs after success, failure and cancellation alike, so the pending mark does not outlast the
    // load.
    yield* put(dcuActions.pending(rootOrgNo, false));
  }
}

export function* resSaga() {
  yield* takeEvery(DcuActions.loadCount, loadCount);
}

export { resSaga as dcuSaga };
