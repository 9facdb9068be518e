import type { Reducer, Store, ThunkDispatch, UnknownAction } from '@reduxjs/toolkit';
import type { Saga, Task } from 'redux-saga';

import type { PersistRules, Persistor } from './persistence';

/**
 * The root state. Each slice adds its own key, beside its reducer:
 * `declare module '~/core/store/AppStore' { interface RootState { alarm: AlarmState } }`
 */
export interface RootState {}

/** Middleware that takes more than actions and thunks adds its own call signature, as a slice adds its key. */
export interface AppDispatch extends ThunkDispatch<RootState, undefined, UnknownAction> {}

/** Starts a task of whatever arguments and result; its steps stay typed through `yield*`. */
export type RunSaga = <Args extends unknown[], Result>(task: (...args: Args) => Generator<unknown, Result>, ...args: Args) => Task<Result>;

export interface AppStore extends Omit<Store<RootState>, 'dispatch'> {
  dispatch: AppDispatch;
  runSaga: RunSaga;
  persistor: Persistor;
}

/** One slice of the store, as `shell/modules.ts` lists it. */
export interface ReduxModule {
  /** The key in the root state. */
  namespace: string;
  reducer: Reducer;
  /** Runs from the end of restoration for the life of the app. */
  saga?: Saga;
  /** Without it the slice starts afresh with the app. */
  persist?: PersistRules;
  /** Holds what one user may see: emptied when another one signs in. */
  ofUser: boolean;
}
