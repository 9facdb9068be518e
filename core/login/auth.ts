import { createAction, createReducer, createSelector } from '@reduxjs/toolkit';

import type { LegacyOrgTreeNode, PermissionPage, UserRecord } from './records';

export type { LegacyOrgTreeNode };

declare module '~/core/store/AppStore' {
  interface RootState {
    auth: AuthState;
    login: AuthState;
  }
}

/** A permission is the path of a page of the provider's web platform, compared as exact text. */
export interface PermissionInfo {
  AppCode: string;
  AppName: string;
  Remark: string;
}

/** The legacy screens know three of the fields under names of their own. */
export interface AuthUser extends UserRecord {
  UserId: string;
  subBuroNo: string;
  subBuroName: string;
}

export interface AuthState {
  isLogged: boolean;
  /** User numbers that signed in on this phone, the latest first. */
  storedUser?: string[];
  /** Stays after a sign-out: ask `isLogged` first. */
  user?: AuthUser;
  /** The consumers in the user's organisation tree, without their branches. */
  runningOrg?: LegacyOrgTreeNode[];
  /** Held in memory only; the phone's encrypted store keeps it. */
  loginToken?: string;
  AppInfo?: PermissionInfo[];
}

export interface LoginPayload {
  loginToken: string;
  user: AuthUser;
  appInfo: PermissionInfo[];
  org?: LegacyOrgTreeNode;
}

export const LoginActionType = 'auth/login#success';
export const LogoutActionType = 'auth/logout';
export { LogoutActionType as LOGIN_CHANGE };

export const AuthActions = {
  loggedIn: createAction<LoginPayload>(LoginActionType),
  loggedOut: createAction(LogoutActionType),
  /** The deletion's own success. */
  accountDeleted: createAction('auth/delete-account/fulfilled'),
  setLoginToken: createAction<string | undefined>('auth/set-login-token'),
  removeStoredUser: createAction<string | string[]>('auth/remove_stored_user'),
  setPermissionInfos: createAction('auth/set-permission-infos', (userId: string, payload: PermissionPage[]) => ({
    payload,
    meta: { userId },
  })),
};

export const toPermissionInfo = ({ name, title, info }: PermissionPage): PermissionInfo => ({
  AppCode: name,
  AppName: title,
  Remark: info,
});

const consumersIn = (node: LegacyOrgTreeNode): LegacyOrgTreeNode[] => [
  ...(node.orgType === '04' ? [{ ...node, childList: null }] : []),
  ...(node.childList ?? []).flatMap(consumersIn),
];

const without = (names: string[] | undefined, gone: string | string[]) => names?.filter(name => ![gone].flat().includes(name));

const initialState: AuthState = { isLogged: false, storedUser: [] };

export const authReducer = createReducer(initialState, builder =>
  builder
    .addCase(AuthActions.loggedIn, (state, { payload: { user, org, appInfo, loginToken } }) => ({
      ...state,
      isLogged: true,
      storedUser: [user.userNo, ...(without(state.storedUser, user.userNo) ?? [])],
      user,
      runningOrg: org ? consumersIn(org) : [],
      loginToken,
      AppInfo: appInfo,
    }))
    .addCase(AuthActions.loggedOut, state => {
      state.isLogged = false;
      delete state.loginToken;
    })
    .addCase(AuthActions.accountDeleted, ({ storedUser, user }) => ({
      isLogged: false,
      storedUser: user ? without(storedUser, user.userNo) : storedUser,
    }))
    .addCase(AuthActions.setLoginToken, (state, { payload }) => {
      state.loginToken = payload;
    })
    .addCase(AuthActions.removeStoredUser, (state, { payload }) => {
      state.storedUser = without(state.storedUser, payload);
    })
    .addCase(AuthActions.setPermissionInfos, (state, { payload, meta }) => {
      if (state.user?.userId === meta.userId) state.AppInfo = payload.map(toPermissionInfo);
    }),
);

interface WithAuth {
  auth: AuthState;
}

const NO_PERMISSIONS: readonly PermissionInfo[] = Object.freeze([]);

const permissionInfo = ({ auth }: WithAuth) => (auth.isLogged && auth.AppInfo) || NO_PERMISSIONS;

const permissionMap = createSelector(permissionInfo, (infos): Readonly<Record<string, true | undefined>> =>
  Object.fromEntries(infos.map(({ AppCode }) => [AppCode, true])),
);

const hasPermission = (state: WithAuth, path: string) => permissionMap(state)[path] === true;

export const AuthSelector = {
  root: ({ auth }: WithAuth) => auth,
  user: ({ auth }: WithAuth) => auth.user,
  isLogged: ({ auth }: WithAuth) => auth.isLogged,
  subOrgs: ({ auth }: WithAuth) => auth.runningOrg,
  storedUser: ({ auth }: WithAuth) => auth.storedUser,
  loginToken: ({ auth }: WithAuth) => auth.loginToken,
  permissionInfo,
  permissionMap,
  hasPermission,
  isHasPermissionCreator: (path: string) => (state: WithAuth) => hasPermission(state, path),
};

export const isHasPermission = (path: string) => (infos: readonly PermissionInfo[]) => infos.some(({ AppCode }) => AppCode === path);
