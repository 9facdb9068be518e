import { TASK_CANCEL } from '@redux-saga/symbols';
import { useCallback, useEffect, useRef } from 'react';

/** Follows a piece of work only while its screen is there. After that it counts as cancelled, which closes its toast without a word. */
export function useUntilLeft() {
  const callOff = useRef<() => void>(undefined);
  useEffect(() => () => callOff.current?.(), []);
  return useCallback(<Result>(work: Promise<Result>) => {
    const left = new Promise<typeof TASK_CANCEL>(resolve => (callOff.current = () => resolve(TASK_CANCEL)));
    return Promise.race([work, left]);
  }, []);
}
