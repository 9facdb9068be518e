import { useEffect } from 'react';
import { noop } from '~/core/store/basics';
import { promptUpgrade } from './promptUpgrade';
import { initUpgrader } from './upgrader';

/** Looks for a newer version whenever somebody comes into the app. */
export function UpgradeHandler() {
  useEffect(() => {
    void initUpgrader()
      .catch(noop)
      .then(() => promptUpgrade({ silent: true }))
      .catch(noop);
  }, []);
  return null;
}
