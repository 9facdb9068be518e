import { useEffect } from 'react';

import { useSession } from '~/core/session/Session';

/** Watches the app's performance. */
interface Apm {
  start(): void;
  setUserId(userNo: string | null): void;
}

let apm: Apm | undefined;

/** For a build that brings a monitor: hand it over once it is initialised. */
export function setApm(initialised: Apm) {
  apm = initialised;
}

export function ApmHandler() {
  const userNo = useSession()?.userNo || null;
  useEffect(() => apm?.start(), []);
  useEffect(() => apm?.setUserId(userNo), [userNo]);
  return null;
}
