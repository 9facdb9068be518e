import { createSlice, type PayloadAction, type UnknownAction } from '@reduxjs/toolkit';
import { cancelled, put, select, take } from 'typed-redux-saga';

import { LoginOverError } from '~/core/errors/errors';
import { currentLogin, onLoginChange } from '~/core/login/loginToken';

import type { AppDispatch, AppStore, RootState } from './AppStore';
import { hash, objectIdOf } from './asyncKey';

interface TrackingEntry {
  pending: boolean;
  /** Runs that have started and not ended. */
  pendingCount: number;
  /** What the run that ended last failed with. */
  error?: unknown;
}

type Keyed = PayloadAction<{ key: string; error?: unknown }>;
type State = Record<string, TrackingEntry>;

const entryOf = (state: State, { payload: { key } }: Keyed) => (state[key] ??= { pending: false, pendingCount: 0 });

const finishOnePending = (state: State, action: Keyed) => {
  const entry = entryOf(state, action);
  entry.pendingCount = Math.max(0, entry.pendingCount - 1);
  entry.pending = entry.pendingCount > 0;
  entry.error = action.payload.error;
};

const tracking = createSlice({
  name: 'async',
  initialState: {} as State,
  reducers: {
    start(state, action: Keyed) {
      const entry = entryOf(state, action);
      entry.pending = true;
      entry.pendingCount += 1;
    },
    success: finishOnePending,
    fail: finishOnePending,
    cancel: finishOnePending,
  },
});
const { start, success, fail, cancel } = tracking.actions;

export const asyncReducer = tracking.reducer;

declare module '~/core/store/AppStore' {
  interface RootState {
    async: State;
  }
}

type Tracked = Pick<RootState, 'async'>;

export const AsyncSelector = {
  root: (state: Tracked) => state.async,
  target: (state: Tracked, key: string): TrackingEntry | undefined => state.async[key],
  isPending: (state: Tracked, key: string) => state.async[key]?.pending ?? false,
  error: (state: Tracked, key: string) => state.async[key]?.error,
};

export interface TrackingOptions<Args extends unknown[]> {
  /** A call whose key is pending does nothing; true unless given. */
  skipWhenPending?: boolean;
  /** The first part of the key; the function's own name unless given, which a minified build shortens. */
  name?: string;
  /** Records a failure and passes it on to nobody. */
  swallowAsyncError?: boolean;
  constantAsyncKey?: string;
  getAsyncKey?: (...args: Args) => string;
}

/** How to ask after the load with these arguments. */
const companionsOf = <Args extends unknown[]>(
  func: { name: string },
  unnamed: string,
  { name = func.name || `${unnamed}-${objectIdOf(func)}`, constantAsyncKey, getAsyncKey }: TrackingOptions<Args>,
) => {
  const keyOf = getAsyncKey ?? ((...args: Args) => constantAsyncKey ?? hash([name, ...args]));
  return {
    getAsyncKey: keyOf,
    isPending: (state: Tracked, ...args: Args) => AsyncSelector.isPending(state, keyOf(...args)),
    error: (state: Tracked, ...args: Args) => AsyncSelector.error(state, keyOf(...args)),
  };
};

const isPromise = (value: unknown): value is Promise<unknown> =>
  typeof value === 'object' && value !== null && 'then' in value && typeof value.then === 'function';

type Thunk<Result> = (dispatch: AppDispatch, getState: () => RootState, extra: undefined) => Result;

/** Fails at once when somebody signs in or out. */
const untilLoginChanges = <T>(work: Promise<T>) =>
  new Promise<T>((resolve, reject) => {
    const forget = onLoginChange(() => reject(new LoginOverError()));
    work.then(resolve, reject).finally(forget);
  });

/**
 * An action creator whose thunks are tracked while their promises run. They end with the login under which
 * they were called, and reach the store no more: what one user asked for must not reach the next.
 */
export function asyncThunkActionCreator<Args extends unknown[], Result>(
  creator: (...args: Args) => Thunk<Result>,
  options: TrackingOptions<Args> = {},
) {
  const { skipWhenPending = true, swallowAsyncError = false } = options;
  const companions = companionsOf(creator, 'thunckActionCreator', options);

  const create = (...args: Args) => {
    const key = companions.getAsyncKey(...args);
    const thunk: Thunk<Result | undefined> = (dispatch, getState, extra) => {
      if (skipWhenPending && AsyncSelector.isPending(getState(), key)) return undefined;
      const login = currentLogin();
      const dispatchOwn = ((action: UnknownAction) => {
        if (login !== currentLogin()) throw new LoginOverError();
        return dispatch(action);
      }) as AppDispatch;
      const result = creator(...args)(dispatchOwn, getState, extra);
      if (!isPromise(result)) return result;
      dispatch(start({ key }));
      const settled = untilLoginChanges(result).then(
        value => {
          dispatch(success({ key }));
          return value;
        },
        (error: unknown) => {
          dispatch(fail({ key, error }));
          if (!swallowAsyncError) throw error;
        },
      );
      return settled as Result;
    };
    return Object.assign(thunk, {
      getAsyncKey: () => key,
      isPending: (state: Tracked) => AsyncSelector.isPending(state, key),
      error: (state: Tracked) => AsyncSelector.error(state, key),
    });
  };
  return Object.assign(create, companions);
}

/** The task, tracked while it runs. */
export function asyncSaga<Args extends unknown[], Result>(
  task: (...args: Args) => Generator<unknown, Result>,
  options: TrackingOptions<Args> = {},
) {
  const { skipWhenPending = true, swallowAsyncError = false } = options;
  const companions = companionsOf(task, 'saga', options);

  function* tracked(...args: Args) {
    const key = companions.getAsyncKey(...args);
    if (skipWhenPending && (yield* select(AsyncSelector.isPending, key))) return undefined;
    yield* put(start({ key }));
    let failure: { error: unknown } | undefined;
    try {
      return yield* task(...args);
    } catch (error) {
      failure = { error };
      if (!swallowAsyncError) throw error;
      return undefined;
    } finally {
      if (failure) yield* put(fail({ key, ...failure }));
      else yield* put((yield* cancelled()) ? cancel({ key }) : success({ key }));
    }
  }
  return Object.assign(tracked, companions);
}

interface WaitOptions {
  /** Fail with the key's error, in place of ending with it. */
  rejectOnError?: boolean;
}

/** Waits until no run of the key is pending, and gives the last one's error. */
export const asyncTask2Promise = (
  store: Pick<AppStore, 'getState' | 'subscribe'>,
  key: string,
  { rejectOnError = false }: WaitOptions = {},
) =>
  new Promise<unknown>((resolve, reject) => {
    let unsubscribe = () => {};
    const check = () => {
      if (AsyncSelector.isPending(store.getState(), key)) return;
      unsubscribe();
      const error = AsyncSelector.error(store.getState(), key);
      if (rejectOnError && error) reject(error);
      else resolve(error);
    };
    unsubscribe = store.subscribe(check);
    check();
  });

/** The same for a task, which runs it in place. */
export function* asyncTask2Saga(key: string, { rejectOnError = false }: WaitOptions = {}) {
  while (yield* select(AsyncSelector.isPending, key)) yield* take('*');
  const error = yield* select(AsyncSelector.error, key);
  if (rejectOnError && error) throw error;
  return error;
}
