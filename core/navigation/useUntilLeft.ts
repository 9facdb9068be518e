import { TASK_CANCEL } from '@redux-saga/symbols';
import { noop } from 'es-toolkit';
import { useCallback, useEffect, useRef } from 'react';

/** Each is called when work has succeeded whose screen had been left. */
export const lateWorkListeners = new Set<() => void>();

const tellOfLateWork = () => lateWorkListeners.forEach(listener => listener());

/** Follows a piece of work only while its screen is there. After that it counts as cancelled, which closes its toast without a word. */
export function useUntilLeft() {
  const callOff = useRef<() => void>(undefined);
  useEffect(() => () => callOff.current?.(), []);
  return useCallback(<Result>(work: Promise<Result>) => {
    const left = new Promise<typeof TASK_CANCEL>(resolve => (callOff.current = () => resolve(TASK_CANCEL)));
    const outcome = Promise.race([work, left]);
    outcome.then(first => (first === TASK_CANCEL ? work.then(tellOfLateWork) : undefined)).catch(noop);
    return outcome;
  }, []);
}
