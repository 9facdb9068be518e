import { useCallback } from 'react';

import { AuthSelector } from '~/core/login/auth';
import type { RootState } from '~/core/store/AppStore';
import { useAppSelector, useAppStore } from '~/core/store/hooks';

/** The path of a page on the provider's web platform, compared as exact text; or several. */
export type RequiredPermission = string | readonly string[] | null;

interface Options<Answer> {
  /** The answer when nothing is required. */
  default?: boolean;
  /** Of several, all must be held unless given; a function decides by what is held of them. */
  multipleStrategy?: 'every' | 'some' | ((held: ReadonlyMap<string, boolean>) => Answer);
}

/** Whether the signed-in user holds what is required. */
export function checkPermission<Answer = boolean>(
  state: Pick<RootState, 'auth'>,
  required?: RequiredPermission,
  { default: whenFree = true, multipleStrategy = 'every' }: Options<Answer> = {},
): boolean | Answer {
  if (!required?.length) return whenFree;
  if (!AuthSelector.isLogged(state)) return false;
  const held = new Map([required].flat().map(path => [path, AuthSelector.hasPermission(state, path)]));
  const answers = [...held.values()];
  if (typeof multipleStrategy === 'function') return multipleStrategy(held);
  return multipleStrategy === 'every' ? answers.every(Boolean) : answers.some(Boolean);
}

/** Draws the screen again when the answer changes. */
export const useHasPermission = <Answer = boolean>(required?: RequiredPermission, options?: Options<Answer>) =>
  useAppSelector(state => checkPermission(state, required, options));

/** For taps: answers by the permissions held at the time. */
export function usePermissionCheck() {
  const { getState } = useAppStore();
  return useCallback(
    <Answer = boolean>(required?: RequiredPermission, options?: Options<Answer>) => checkPermission(getState(), required, options),
    [getState],
  );
}
