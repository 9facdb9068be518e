import { combineReducers, createReducer, type ThunkAction, type UnknownAction } from '@reduxjs/toolkit';
import { select, take, takeEvery } from 'typed-redux-saga';

import { call } from '~/core/api/call';
import { LoginActionType } from '~/core/login/auth';
import type { ReduxModule, RootState } from '~/core/store/AppStore';
import { AsyncSelectors, createAppAsyncThunk } from '~/core/store/asyncThunk';
import { resetReducer } from '~/core/store/resetReducer';
import { putThunk } from '~/core/store/tasks';

import { getOrgStructure, getUserInfo, listRegions, listSalesmen } from './state/endpoints';
import { buildOrgTree, type OrgTree } from './state/orgTree';
import { readProfile, type SellingProfile } from './state/profile';
import { buildRegionTables, initialState, RegionType } from './state/regions';

export const loadSDOrg = createAppAsyncThunk('sd/loadSDOrg', () => call(getOrgStructure));
export const loadSDUserInfo = createAppAsyncThunk('sd/loadUserInfo', () => call(getUserInfo));
export const loadSDSalesData = createAppAsyncThunk('sd/loadSalesData', () => call(listSalesmen));

const loadRegions = createAppAsyncThunk('sd/initSDRegion', async () => {
  const levels = [RegionType.province, RegionType.city, RegionType.district];
  return (await Promise.all(levels.map(level => call(listRegions, { level })))).flat();
});

const sdReducer = createReducer<OrgTree>({ index: [], table: {} }, builder =>
  builder.addCase(loadSDOrg.fulfilled, (_, { payload }) => buildOrgTree(payload)),
);

const sdRegionReducer = createReducer(initialState, builder =>
  builder.addCase(loadRegions.fulfilled, (_, { payload }) => buildRegionTables(payload)),
);

const sdAuthorizeReducer = createReducer<SellingProfile>({}, builder =>
  builder
    .addCase(loadSDUserInfo.fulfilled, (_, { payload }) => readProfile(payload))
    .addCase(loadSDSalesData.fulfilled, (profile, { payload }) => ({ ...profile, sales: payload })),
);

const reducer = combineReducers({ org: resetReducer(sdReducer), region: sdRegionReducer, authorize: resetReducer(sdAuthorizeReducer) });

declare module '~/core/store/AppStore' {
  interface RootState {
    electricitySelling: ReturnType<typeof reducer>;
  }
}

const whilePending = (thunk: { typePrefix: string }) => (state: RootState) => AsyncSelectors.isActionPending(state, thunk);

export const SDOrgSelector = {
  sdOrg: (state: RootState) => state.electricitySelling.org,
  isLoading: whilePending(loadSDOrg),
};

export const SDRegionSelector = {
  region: (state: RootState) => state.electricitySelling.region,
  isLoading: whilePending(loadRegions),
};

export const SDAuthorizeSelector = {
  authorize: (state: RootState) => state.electricitySelling.authorize,
  isLoadingUserInfo: whilePending(loadSDUserInfo),
  isLoadingSales: whilePending(loadSDSalesData),
};

type Load = { typePrefix: string } & (() => ThunkAction<unknown, RootState, undefined, UnknownAction>);

function* loadOnce(load: Load, sliceOf: (state: RootState) => { loaded?: boolean }) {
  const isLoaded = (state: RootState) => sliceOf(state).loaded === true;
  if (yield* select(isLoaded)) return true;
  yield* putThunk(load());
  // This request may have failed while that of another screen is still under way.
  while (!(yield* select(isLoaded)) && (yield* select(whilePending(load)))) yield* take('*');
  return yield* select(isLoaded);
}

export function* initializeOrg() {
  return yield* loadOnce(loadSDOrg, SDOrgSelector.sdOrg);
}

export function* initializeRegion() {
  return yield* loadOnce(loadRegions, SDRegionSelector.region);
}

/** Never ends with false: no screen is held back for want of the profile. */
export function* initializeUserInfo() {
  return (yield* loadOnce(loadSDUserInfo, SDAuthorizeSelector.authorize)) || undefined;
}

function* saAuthorizeSaga() {
  yield* takeEvery(LoginActionType, () => putThunk(loadSDUserInfo()));
}

/** Not `ofUser`, since the regions are the same for everybody. */
export const electricitySellingModule: ReduxModule = { namespace: 'electricitySelling', reducer, saga: saAuthorizeSaga, ofUser: false };
