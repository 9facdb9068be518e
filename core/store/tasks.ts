import type { ThunkAction, UnknownAction } from '@reduxjs/toolkit';
import { useEffect, useState } from 'react';
import type { Task } from 'redux-saga';
import { putResolve, select, take } from 'typed-redux-saga';

import type { RootState, RunSaga } from './AppStore';
import { useAppStore } from './hooks';

/** Runs one task at a time for its owner. */
export interface SagaTask {
  /** Starts a task in place of the current one, which may go on until the next turn of the event loop. */
  run: RunSaga;
  /** The task started last, running or not. */
  readonly current: Task | undefined;
  /** Takes effect on the next turn. */
  cancel(): void;
  isRunning(): boolean;
  /** Tells of each task as it starts. */
  subscribe(listener: (task: Task) => void): () => void;
}

export function createSagaTask(runSaga: RunSaga): SagaTask {
  const listeners = new Set<(task: Task) => void>();
  let current: Task | undefined;
  const isRunning = () => current?.isRunning() ?? false;
  const cancel = () => {
    const task = current;
    if (task?.isRunning()) setTimeout(() => task.cancel());
  };
  return {
    get current() {
      return current;
    },
    isRunning,
    cancel,
    run(task, ...args) {
      cancel();
      const started = runSaga(task, ...args);
      current = started;
      for (const listener of listeners) listener(started);
      return started;
    },
    subscribe(listener) {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
  };
}

export function useRunSaga() {
  const { runSaga } = useAppStore();
  if (typeof runSaga !== 'function') throw new Error('store dont has runSaga function, check out the root store');
  return runSaga;
}

/** The component's own task handle; what it runs ends with the component. */
export function useSagaTask() {
  const runSaga = useRunSaga();
  const [handle] = useState(() => createSagaTask(runSaga));
  useEffect(() => handle.cancel, [handle]);
  return handle;
}

export function useSagaTaskRunning(handle: SagaTask) {
  const [running, setRunning] = useState(handle.isRunning);
  useEffect(() => {
    let latest: Task | undefined;
    const note = (task: Task) => {
      latest = task;
      setRunning(task.isRunning());
      const settle = () => {
        if (latest === task) setRunning(false);
      };
      if (task.isRunning()) task.toPromise().then(settle, settle);
    };
    if (handle.current) note(handle.current);
    const unsubscribe = handle.subscribe(note);
    return () => {
      latest = undefined;
      unsubscribe();
    };
  }, [handle]);
  return running;
}

/** Runs the task after mount and again whenever one of its arguments changes. */
export function useSagaWatcher<Args extends unknown[]>(task: (...args: Args) => Generator<unknown, unknown>, ...args: Args) {
  const handle = useSagaTask();
  useEffect(() => {
    handle.run(task, ...args);
    // A new function alone is no reason to start again.
    // oxlint-disable-next-line react/exhaustive-deps
  }, [handle, ...args]);
}

/** Dispatches a store function from a task, and waits for what it gives. The runner's types know only plain actions. */
export function* putThunk<Result>(thunk: ThunkAction<Result, RootState, undefined, UnknownAction>) {
  return (yield* putResolve(thunk as unknown as UnknownAction)) as Awaited<Result>;
}

/** An endless task that calls back when the selected value changes. */
export function* watchStateChange<T>(selector: (state: RootState) => T, onChange: (value: T, old: T) => void) {
  while (true) {
    const old = yield* select(selector);
    yield* take('*');
    const value = yield* select(selector);
    if (value !== old) onChange(value, old);
  }
}
