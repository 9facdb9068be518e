import { createReducer } from '@reduxjs/toolkit';
import { useCallback, useEffect } from 'react';

import type { ReduxModule, RootState } from '~/core/store/AppStore';
import { AsyncSelectors, createAppAsyncThunk } from '~/core/store/asyncThunk';
import { useAppDispatch, useAppShallowEqualSelector } from '~/core/store/hooks';
import { byId } from '~/core/tools/byId';

import { getUser } from './loadOrganizations';
import type { UserInfo } from './records';

declare module '~/core/store/AppStore' {
  interface RootState {
    /** By user number. */
    userInfo: Record<string, UserInfo | undefined>;
  }
}

export const loadUserInfo = createAppAsyncThunk('userInfo/load', (userNo: string) => getUser(userNo), {
  condition: (userNo, { getState }) => !UserInfoSelectors.isLoadingUserInfo(getState(), userNo),
});

export const UserInfoSelectors = {
  userInfo: ({ userInfo }: Pick<RootState, 'userInfo'>, userNo: string) => userInfo[userNo],
  isLoadingUserInfo: (state: RootState, userNo: string): boolean => AsyncSelectors.isActionPending(state, loadUserInfo, userNo),
};

export const userInfoModule: ReduxModule = {
  namespace: 'userInfo',
  ofUser: true,
  reducer: createReducer(byId() as RootState['userInfo'], builder =>
    builder.addCase(loadUserInfo.fulfilled, (state, { payload, meta }) => {
      state[meta.arg] = payload;
    }),
  ),
};

/** A user's record, whether it is loading, and a function that loads it again. */
export function useUserInfo(userNo?: string) {
  const dispatch = useAppDispatch();
  const [info, isLoading] = useAppShallowEqualSelector(state =>
    userNo
      ? ([UserInfoSelectors.userInfo(state, userNo), UserInfoSelectors.isLoadingUserInfo(state, userNo)] as const)
      : ([undefined, false] as const),
  );
  const reload = useCallback(() => {
    if (userNo) void dispatch(loadUserInfo(userNo));
  }, [dispatch, userNo]);
  useEffect(() => {
    if (!info) reload();
    // What arrives later asks for nothing more.
    // oxlint-disable-next-line react/exhaustive-deps
  }, [reload]);
  return [info, isLoading, reload] as const;
}
