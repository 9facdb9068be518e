import { useEffect, useRef } from 'react';
import type { ActionPattern } from 'redux-saga/effects';
import { call, delay, race, take } from 'typed-redux-saga';

import { useCatchUps } from '~/core/device/returns';
import { useRunSaga } from '~/core/store/tasks';
import { useFunc } from '~/core/tools/reactHooks';

export const POLLING_INTERVAL = 10_000;

interface QuietPolling<Subject> {
  /** What is watched. Another one starts the wait anew; without any nothing is polled. */
  subject: Subject | undefined;
  /** The actions that tell of a load, whoever began it. Keep it outside the component. */
  activity: ActionPattern;
  /** In milliseconds. */
  interval?: number;
  /** A promise or a task that it gives is waited for. */
  poll: (subject: Subject) => unknown;
}

function* pollWhenQuiet(activity: ActionPattern, interval: number, poll: () => unknown, isDue: boolean) {
  if (isDue) yield* call(poll);
  while (true) {
    const { isQuiet } = yield* race({ isQuiet: delay(interval, true), isBusy: take(activity) });
    if (isQuiet) yield* call(poll);
  }
}

/** Loads again whenever the interval passes without a load, for as long as the component is there. Requests never pile up. */
export function useQuietPolling<Subject>({ subject, activity, interval = POLLING_INTERVAL, poll }: QuietPolling<Subject>) {
  const runSaga = useRunSaga();
  const pollLatest = useFunc(poll);
  const catchUps = useCatchUps();
  const seen = useRef(catchUps);
  useEffect(() => {
    // Whoever comes back after a pause would else read the values from before it until the interval has passed.
    const isDue = seen.current !== catchUps;
    seen.current = catchUps;
    if (subject === undefined) return;
    const task = runSaga(pollWhenQuiet, activity, interval, () => pollLatest(subject), isDue);
    return () => task.cancel();
  }, [runSaga, subject, activity, interval, pollLatest, catchUps]);
}
