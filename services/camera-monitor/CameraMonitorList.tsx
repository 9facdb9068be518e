/*
 * Lists the cameras open to the logged-in user under the names of their organisations. flatten
 * mixes names and cameras into one list, where a row's typeof tells a heading from a camera. A tap
 * leads by the camera's type to the CameraMonitor screen or to a web player page.
 */
import { skipToken } from '@tanstack/react-query';
import { Text } from 'react-native';

import { commandPlayerPage } from '~/core/camera/platforms';
import { darkText } from '~/core/kit/colors';
import { ListItem } from '~/core/kit/ListItem';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { VirtualList } from '~/core/list/VirtualList';
import { AuthSelector } from '~/core/login/auth';
import { openDocument } from '~/core/media/openDocument';
import { useNavigation } from '~/core/navigation/navigation';
import { useListSWR } from '~/core/paging/usePagingSWR';
import { useAppSelector } from '~/core/store/hooks';

import { getCameraGroups, type CameraGroup, type LegacyCameraItem } from './endpoints';

/**
 * These types open CameraMonitor. The tap looks at the type alone, so an NVR- number doesn't bring
 * a camera of another type there.
 */
const playedHere = ['DCU', 'YS', 'Korvane'];

/** Each organisation's name, and then its cameras. */
const flatten = (groups: CameraGroup[]) => groups.flatMap(({ orgName, cameraList }) => [orgName, ...(cameraList ?? [])]);

export function CameraMonitorList() {
  const { navigate } = useNavigation();
  const user = useAppSelector(state => (AuthSelector.isLogged(state) ? AuthSelector.user(state) : undefined));
  // skipToken keeps the query from running while nobody is logged in, since there are no
  // organisation numbers to ask with.
  const [list] = useListSWR(getCameraGroups, user ? { buro: user.buroNo, sub: user.subBuroNo } : skipToken, { flatten });

  function open(item: LegacyCameraItem) {
    const { type, url, nvr: devIdno, username: account, password } = item;
    // A type that matches neither branch makes the tap do nothing. For the web page, the camera's
    // nvr goes out as devIdno and its username as account.
    if (playedHere.includes(type)) navigate('CameraMonitor', { item });
    else if (type === 'KSHZHPT') void openDocument(commandPlayerPage(url, { devIdno, account, password }));
  }

  return (
    <VirtualList
      {...list}
      getItemType={row => typeof row}
      renderItem={({ item }) =>
        typeof item === 'string' ? (
          <Text style={styles.org}>{item}</Text>
        ) : (
          <ListItem role="button" title={item.name} arrow divider onPress={() => open(item)} />
        )
      }
    />
  );
}

const styles = StyleSheet.create({ org: { paddingHorizontal: 20, paddingTop: 16, paddingBottom: 8, fontSize: 14, color: darkText } });
