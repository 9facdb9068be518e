import type { Reducer } from '@reduxjs/toolkit';

/** The reducer, back at its initial state when the user signs out or clears the cache. */
export const resetReducer =
  <State>(reducer: Reducer<State>, { onSignout = true, onClear = true } = {}): Reducer<State> =>
  (state, action) => {
    const isReset = (onSignout && action.type === 'auth/logout') || (onClear && action.type === 'settings/clear_cache');
    return reducer(isReset ? undefined : state, action);
  };
