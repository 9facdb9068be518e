import { useEffect } from 'react';

import { logPromise } from '~/core/tools/basics';

import { promptUpgrade } from './promptUpgrade';

/** Looks for a newer version whenever somebody comes into the app. */
export function UpgradeHandler() {
  useEffect(() => {
    logPromise(promptUpgrade({ silent: true }));
  }, []);
  return null;
}
