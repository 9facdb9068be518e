import { useEffect, useRef } from 'react';

import { countCatchUps, useCatchUps } from '~/core/device/returns';

/** Since how many pauses each list or record has been there. */
const since = new WeakMap<object, number>();

interface Reading {
  /** Tells it from the others of its component. */
  key?: string;
  /** The list or record that a store keeps between visits; absent while it has none. */
  held: object | undefined;
  /** Puts a newer one into its place. */
  read: () => unknown;
}

/** As `useReadAnew` below, for several, which may come and go. */
export function useReadAllAnew(getReadings: () => readonly Reading[]) {
  const catchUps = useCatchUps();
  const known = useRef(new Set<string | undefined>());
  const asked = useRef(new WeakMap<object, number>());
  // After each render: any of them may have brought a newer list, or another one to look after.
  useEffect(() => {
    for (const { key, held, read } of getReadings()) {
      const hasJustCome = known.current.has(key);
      known.current.add(key);
      if (!held) continue;
      // Nobody knows how old one is that was there already, and that nobody has looked at before.
      if (!since.has(held)) since.set(held, hasJustCome ? countCatchUps() : 0);
      if (since.get(held) === catchUps || asked.current.get(held) === catchUps) continue;
      asked.current.set(held, catchUps);
      void read();
    }
  });
}

/** Reads anew what a store keeps between visits, once its user was away: when he comes back, or when it next comes on show. */
export const useReadAnew = (held: object | undefined, read: () => unknown) => useReadAllAnew(() => [{ held, read }]);
