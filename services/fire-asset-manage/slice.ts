import { createAction, createReducer } from '@reduxjs/toolkit';

import { AuthRequest } from '~/core/api/legacy/AuthRequest';
import { AuthSelector } from '~/core/login/auth';
import type { AppDispatch, ReduxModule, RootState } from '~/core/store/AppStore';
import { ownOrgNo } from '~/core/store/resource/archive';

/** By the number of an organisation: whether it has assets that watch for electrical fires. */
type FireAssetCondition = Record<string, unknown>;

declare module '~/core/store/AppStore' {
  interface RootState {
    fireAssetManage: FireAssetCondition;
  }
}

const conditionLoaded = createAction<FireAssetCondition | null>('fireAssetManage/condition');

export const loadFireAssetManageCondition = () => (dispatch: AppDispatch, getState: () => RootState) =>
  ownOrgNo(getState()) ? dispatch(new AuthRequest<FireAssetCondition>('org_fire_relevant', 'json').result(conditionLoaded)) : undefined;

export const FireAssetManageSelector = {
  condition: (state: RootState) => state.fireAssetManage,
  /** The first of the user's customers that has such assets. */
  firstOrg: (state: RootState) => AuthSelector.subOrgs(state)?.find(({ orgNo }) => state.fireAssetManage[orgNo]),
};

export const fireAssetManageModule: ReduxModule = {
  namespace: 'fireAssetManage',
  reducer: createReducer<FireAssetCondition>({}, builder => builder.addCase(conditionLoaded, (_, { payload }) => payload ?? {})),
  ofUser: true,
};
