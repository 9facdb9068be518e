import { lockAsync, OrientationLock } from 'expo-screen-orientation';
import { useEffect } from 'react';

type Lock = keyof typeof OrientationLock;

const holds: { lock: Lock }[] = [];

/** Browsers refuse to turn a page that does not fill the screen; it then stays as it is. */
const apply = () => void lockAsync(OrientationLock[holds.at(-1)?.lock ?? 'PORTRAIT_UP']).catch(() => {});

/** The app stands upright, unless a screen holds another rule; the newest hold counts. */
export const orientationLockManager = {
  /** Holds the rule until the result is called. */
  lockTo(lock: Lock) {
    const hold = { lock };
    holds.push(hold);
    apply();
    return () => {
      const at = holds.indexOf(hold);
      if (at < 0) return;
      holds.splice(at, 1);
      apply();
    };
  },
};

/** Holds the rule for as long as the screen is open. */
export const useScreenOrientationLock = (lock: Lock) => useEffect(() => orientationLockManager.lockTo(lock), [lock]);
