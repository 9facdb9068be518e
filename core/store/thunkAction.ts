import type { UnknownAction } from '@reduxjs/toolkit';

import type { AppDispatch, RootState } from './AppStore';

/** How a load stands that `createThunkAction` runs. */
export interface LoadState {
  loading?: boolean;
  /** Absent when the last load succeeded. */
  error?: unknown;
}

export const syncState = <State extends LoadState>(state: State | undefined, { loading = false, error }: LoadState): State =>
  Object.assign(state ?? ({} as State), { loading, error });

/** Thrown to end a run without a further action. */
const CANCEL = Symbol('cancel');
type Cancel = typeof CANCEL;

type BaseAction = UnknownAction | ((dispatch: AppDispatch, getState: () => RootState, cancel: Cancel) => UnknownAction);

/** Dispatches the action as `loading`, and then with the fields of the result or with the `error`. */
export const createThunkAction =
  (action: BaseAction, run: (getState: () => RootState, cancel: Cancel) => Promise<object | undefined> | object | undefined) =>
  async (dispatch: AppDispatch, getState: () => RootState) => {
    let base: UnknownAction | undefined;
    try {
      base = typeof action === 'function' ? action(dispatch, getState, CANCEL) : action;
      dispatch({ ...base, loading: true });
      dispatch({ ...base, ...(await run(getState, CANCEL)) });
    } catch (error) {
      if (error === CANCEL) return;
      if (!base) throw error;
      dispatch({ ...base, error });
    }
  };
