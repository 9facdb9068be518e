/*
 * Compares each login with the user still held in `auth` before the wrapped reducer runs. A slice
 * left out of the state reaches that reducer as `undefined`, so it starts from its initial state
 * within the same action.
 */
import type { Reducer } from '@reduxjs/toolkit';

import { AuthActions, type AuthState } from '~/core/login/auth';

import type { ReduxModule } from './AppStore';

/** Empties the slices that are marked `ofUser` when somebody else signs in than the last time. */
export function forgetFormerUser<State extends object>(reducer: Reducer<State>, modules: readonly ReduxModule[]): Reducer<State> {
  const kept = new Set(modules.flatMap(({ namespace, ofUser }) => (ofUser ? [] : namespace)));
  const forget = (state: State) => Object.fromEntries(Object.entries(state).filter(([key]) => kept.has(key))) as State;

  return (state, action) => {
    const former = (state as { auth?: AuthState } | undefined)?.auth?.user;
    // Without a former user the id compared is `undefined`, so a first login empties those slices
    // too.
    const isOther = AuthActions.loggedIn.match(action) && action.payload.user.userId !== former?.userId;
    return reducer(state && isOther ? forget(state) : state, action);
  };
}
