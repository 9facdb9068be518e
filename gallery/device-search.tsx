/*
 * Puts a device search over a tree that is loaded into the store by dispatch, and prints the last
 * submitted result beneath it. The page sits inside SignedIn.
 */
import { useState } from 'react';
import { Text } from 'react-native';

import { DeviceActions, getDeviceTreeNodePath } from '~/core/equipment/legacy/DeviceActions';
import { DeviceSearch } from '~/core/equipment/legacy/search/DeviceSearch';
import { useAppDispatch } from '~/core/store/hooks';
import { useInitialize } from '~/core/store/Initialize';

import { SignedIn } from './PickOrganization';

/**
 * Shared by loadTree and DeviceSearch, which must name the same tree.
 */
const treeViewName = 'DeviceManageTree';
const FEEDER = 11000107;

/** The stations and the way to one feeder are loaded, so that "P" or "pdf" has hits of both kinds. */
function DeviceSearchPage() {
  const dispatch = useAppDispatch();
  // Built from the local item's name, else the remote item's, else the typed text.
  const [last, setLast] = useState('');
  useInitialize(async () => {
    // Awaited, so the path to the feeder is requested only after this dispatch has settled.
    await dispatch(DeviceActions.loadTree({ treeViewName }));
    await dispatch(getDeviceTreeNodePath(FEEDER));
  });
  return (
    <>
      <DeviceSearch
        treeViewName={treeViewName}
        onSubmit={({ text, localItem, remoteItem, link }) =>
          setLast(`${link ? '链接' : '已选'}：${(localItem ?? remoteItem)?.name ?? text}`)
        }
      />
      <Text style={{ padding: 8 }}>{last}</Text>
    </>
  );
}

export default () => (
  <SignedIn>
    <DeviceSearchPage />
  </SignedIn>
);
