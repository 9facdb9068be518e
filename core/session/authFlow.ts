import AsyncStorage from '@react-native-async-storage/async-storage';
import { call as run, put, select, spawn, takeEvery } from 'typed-redux-saga';

import { call } from '~/core/api/call';
import { AuthActions, authReducer, AuthSelector } from '~/core/login/auth';
import { getLoginToken, takeOverPlainToken } from '~/core/login/loginToken';
import type { ReduxModule } from '~/core/store/AppStore';
import { createAppAsyncThunk } from '~/core/store/asyncThunk';
import { noop } from '~/core/tools/basics';

import { endLogin, signOutForGood } from './endLogin';
import { clearUserCache, disableAccount, getAuthPermissionInfo } from './endpoints';

/** Disables the signed-in user's account for good. */
export const deleteAccount = createAppAsyncThunk(
  'auth/delete-account',
  async (_: void, { getState }) => {
    await call(disableAccount, AuthSelector.loginToken(getState())!);
    AsyncStorage.removeItem('@sign-in-cookie').catch(noop);
  },
  { condition: (_, { getState }) => Boolean(AuthSelector.loginToken(getState())) },
);

/** Rights may have changed since the last start. */
function* syncAuthInfo(userId: string) {
  call(clearUserCache, userId).catch(noop);
  const pages = yield* run(() => call(getAuthPermissionInfo, userId));
  yield* put(AuthActions.setPermissionInfos(userId, pages));
}

/** Starts once the stored slice is back, and runs with the store. */
export function* AuthFlow() {
  yield* takeEvery(AuthActions.accountDeleted, signOutForGood);
  const restored = yield* select(AuthSelector.root);
  yield* run(takeOverPlainToken, restored);
  const { isLogged, user } = restored;
  const token = getLoginToken();
  // Also when there is none: it takes the plain token out of the slice that an earlier version stored.
  yield* put(AuthActions.setLoginToken(isLogged ? token : undefined));
  if (!isLogged || !user || !token) {
    // Half a login serves nobody: the token may have expired, or a part of what was stored be lost.
    if (isLogged || token) endLogin();
    return;
  }
  yield* spawn(syncAuthInfo, user.userId);
}

export const authReduxModule: ReduxModule = {
  namespace: 'auth',
  ofUser: false,
  reducer: authReducer,
  saga: AuthFlow,
  persist: { key: 'auth', version: 2, blacklist: ['login', 'activeOrg', 'loginToken'] },
};
