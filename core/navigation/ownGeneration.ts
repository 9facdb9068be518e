import { useSegments } from 'expo-router';
import { useLayoutEffect } from 'react';

let isInLegacy = false;

/** Notes which generation the focused screen is of, so that no screen has to be drawn again for it. */
export function GenerationKeeper() {
  const isLegacy = useSegments().some(segment => segment === '(legacy)');
  useLayoutEffect(() => {
    isInLegacy = isLegacy;
  }, [isLegacy]);
  return null;
}

/**
 * Of two screens with one address the router takes the nearer, unless the other is an `index` file, which it counts
 * as the better match. The two lists of alarms are the only such pair.
 */
export const inOwnGeneration = (path: string) => (isInLegacy && /^\/?alarm$/.test(path) ? '/(app)/(legacy)/alarm' : path);
