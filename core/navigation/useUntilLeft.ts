import { TASK_CANCEL } from '@redux-saga/symbols';
import { noop } from 'es-toolkit';
import { NavigationRouteContext } from 'expo-router/react-navigation';
import { use, useCallback, useEffect } from 'react';

import { notifyError } from '~/core/kit/errorNotice';
import { afterWrite } from '~/core/state/afterWrite';
import { useConstant } from '~/core/tools/reactHooks';

/** Each is called when work has succeeded, or may have, whose screen had been left. */
export const lateWorkListeners = new Set<() => void>();

/** What to do when a write has succeeded or failed whose screen had been left, by the key of that screen's route. */
export const lateSaves = new Map<string, (failure?: unknown) => void>();

const tellOfLateWork = () => lateWorkListeners.forEach(listener => listener());

/**
 * Follows a piece of work only while its screen is there. After that it counts as cancelled, which closes its toast without a word.
 * Name the failure of a write, and what it concerned ("缺陷 QX001 保存失败"): wherever the user is by then, he is told of it.
 */
export function useUntilLeft() {
  const underWay = useConstant(() => new Set<() => void>());
  const routeKey = use(NavigationRouteContext)?.key ?? '';
  useEffect(() => () => underWay.forEach(callOff => callOff()), [underWay]);
  return useCallback(
    <Result>(work: Promise<Result>, failure?: string) => {
      let callOff = noop;
      const left = new Promise<typeof TASK_CANCEL>(resolve => (callOff = () => resolve(TASK_CANCEL)));
      underWay.add(callOff);
      const outcome = Promise.race([work, left]);
      const followLate = () => afterWrite(work, tellOfLateWork).catch(error => failure && notifyError(error, failure));
      outcome
        .finally(() => underWay.delete(callOff))
        .then(first => (first === TASK_CANCEL ? followLate() : undefined))
        .catch(noop);
      const endLate = (error?: unknown) => lateSaves.get(routeKey)?.(error);
      if (failure) work.then(() => endLate(), endLate);
      return outcome;
    },
    [routeKey, underWay],
  );
}

export type UntilLeft = ReturnType<typeof useUntilLeft>;
