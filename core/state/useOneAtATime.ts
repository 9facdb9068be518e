import { useRef, useState } from 'react';

import { useFunc } from '~/core/tools/reactHooks';

/**
 * For a write outside a form: while the promise of one call is open, a second tap or Enter does nothing. Switching
 * the button off is not enough, since both may come before it is drawn again. A failure is passed on, not shown.
 */
export function useOneAtATime<Args extends unknown[], Result>(work: (...args: Args) => PromiseLike<Result> | undefined) {
  const running = useRef(false);
  const [isRunning, setIsRunning] = useState(false);

  const run = useFunc(async (...args: Args) => {
    if (running.current) return undefined;
    running.current = true;
    setIsRunning(true);
    try {
      return await work(...args);
    } finally {
      running.current = false;
      setIsRunning(false);
    }
  });
  return [run, isRunning] as const;
}
