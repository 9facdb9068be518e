import { useEffect } from 'react';

import { countCatchUps, useCatchUps } from '~/core/device/returns';
import { useFunc } from '~/core/tools/reactHooks';

const seenSince = new WeakMap<object, number>();

/** Whether this very list or record was there before its user's last pause. It counts from when it is first asked about. */
export function isFromBefore(held: object) {
  const catchUps = countCatchUps();
  const since = seenSince.get(held) ?? catchUps;
  seenSince.set(held, since);
  return since < catchUps;
}

/**
 * Reads anew what a store keeps between visits, once its user was away: when he comes back, or when it next comes on show. It stays until
 * `read` has put another in its place.
 */
export function useReadAnew(held: object | undefined, read: () => unknown) {
  const catchUps = useCatchUps();
  const update = useFunc(() => {
    if (held && isFromBefore(held)) void read();
  });
  useEffect(update, [update, held, catchUps]);
}
