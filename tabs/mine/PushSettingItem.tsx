/*
 * Draws the push switch and carries out its change. The wish goes into the push store first, then
 * the service is initialized and push is turned off, or on if permission is granted. While this
 * runs the row is locked.
 */
import { useState } from 'react';

import { usePersistedStore } from '~/core/store/persistedStore';
import { disablePush, enablePush, initialize, pushStore } from '~/services/push/push';
import { resolvePushPermission } from '~/services/push/resolvePushPermission';

import { SettingsItem } from './SettingsItem';

async function switchPush(isWanted: boolean) {
  // Runs before the first await, so the switch already reads the new wish when the row turns busy.
  pushStore.setState({ enabled: isWanted });
  await initialize();
  if (!isWanted) await disablePush();
  else if ((await resolvePushPermission(true)).granted) await enablePush();
}

/** Shows what the user wants while that is being done, and then what has come of it. */
export function PushSettingItem({ disabled }: { disabled?: boolean }) {
  const [isBusy, setIsBusy] = useState(false);
  const isOn = usePersistedStore(pushStore, ({ enabled, pushStatus }) => (isBusy ? enabled : pushStatus === 'active'));
  const change = (isWanted: boolean) => {
    setIsBusy(true);
    const finish = () => setIsBusy(false);
    // Success and failure both unlock the row, and the switch then follows pushStatus: a refused
    // permission does not leave it on merely because enabled is true.
    switchPush(isWanted).then(finish, finish);
  };
  return (
    <SettingsItem
      leftImage={require('./img/ic_notice.png')}
      title="接收推送"
      switch={{ 'aria-label': '接收推送', value: isOn, onValueChange: change }}
      disabled={disabled || isBusy}
    />
  );
}
