import { router } from 'expo-router';
import { useMemo } from 'react';

import { AuthSelector } from '~/core/login/auth';
import { useAppStore } from '~/core/store/hooks';

/** Calls a function for somebody who is signed in, and sends everybody else to sign in. */
export function useSignInRequire() {
  const { getState } = useAppStore();
  return useMemo(() => {
    function signInRequired<Args extends unknown[], Result>(func: (...args: Args) => Result, ...args: Args): Result | undefined {
      if (AuthSelector.isLogged(getState())) return func(...args);
      router.navigate('/(auth)/sign-in');
      return undefined;
    }
    const wrap =
      <Args extends unknown[], Result>(func: (...args: Args) => Result) =>
      (...args: Args) =>
        signInRequired(func, ...args);
    return Object.assign(signInRequired, { wrap });
  }, [getState]);
}
