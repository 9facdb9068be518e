import { useQueries } from '@tanstack/react-query';
import type { Dayjs } from 'dayjs';
import { useMemo, useState } from 'react';
import { Pressable, StyleSheet, Text, useWindowDimensions, View } from 'react-native';

import { isValidCoordinate } from '~/core/device/coordinate';
import { useSceneChange } from '~/core/device/secondTap';
import { Empty } from '~/core/kit/Empty';
import { SafeAreaView } from '~/core/kit/SafeAreaView';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { VirtualList } from '~/core/list/VirtualList';
import { AuthSelector } from '~/core/login/auth';
import { MapView } from '~/core/map/MapView';
import { withHandedParams } from '~/core/navigation/withHandedParams';
import { Avatar } from '~/core/people/Avatar';
import { userAvatarUrl } from '~/core/people/avatars';
import { queryUser } from '~/core/people/queries';
import { useAppSelector } from '~/core/store/hooks';

import type { CheckInRecord } from '../records';
import { DayBox } from './MapBoxes';

export interface CheckInDistributionParams {
  data: CheckInRecord[];
  date: Dayjs;
}

interface UserGroup {
  no: string;
  name?: string;
  records: CheckInRecord[];
}

/** In the order in which the users first appear; an object would sort numbers that are all digits. */
function groupByUser(records: CheckInRecord[]) {
  const groups = new Map<string, UserGroup>();
  for (const record of records) {
    const no = record.userNo ?? '';
    const group = groups.get(no) ?? { no, name: record.userName, records: [] };
    group.records.push(record);
    groups.set(no, group);
  }
  return [...groups.values()];
}

const placesOf = (group?: UserGroup) => group?.records.map(({ location }) => location).filter(isValidCoordinate);

const CELL_WIDTH = 72;
const UNDER_DAY = { top: 40 };

/** Where people checked in on one day: everybody's first place, or all places of the one who is selected. */
export const CheckInDistribution = withHandedParams(function CheckInDistribution({ data, date }: CheckInDistributionParams) {
  const styles = useThemedStyles(screenStyles);
  const { width } = useWindowDimensions();
  const groups = useMemo(() => groupByUser(data), [data]);
  const accounts = useQueries({ queries: groups.map(({ no }) => ({ ...queryUser(no), enabled: no !== '' })) });
  const ownNo = useAppSelector(state => AuthSelector.user(state)?.userNo);
  const [selectedNo, setSelectedNo] = useState(ownNo);
  const selected = groups.find(({ no }) => no === selectedNo);
  // A second press shows everybody again.
  useSceneChange(selectedNo);

  const users = groups.map((group, at) => {
    const userId = accounts[at]?.data?.userId;
    return { location: placesOf(group)?.[0], avatorUrl: userId && userAvatarUrl(userId) };
  });

  const renderCell = ({ item }: { item: UserGroup }) => (
    <Pressable
      role="button"
      aria-selected={item === selected}
      onPress={() => setSelectedNo(item === selected ? undefined : item.no)}
      style={styles.cell}
    >
      <View style={[styles.ring, item === selected && styles.selected]}>
        <Avatar userNo={item.no} size={48} />
      </View>
      <Text numberOfLines={1} style={styles.name}>
        {item.name}
      </Text>
    </Pressable>
  );

  return (
    <SafeAreaView style={styles.screen}>
      <View style={styles.map}>
        <MapView
          center={placesOf(selected ?? groups[0])?.[0]}
          records={placesOf(selected)}
          users={selected ? undefined : users}
          covered={UNDER_DAY}
          style={StyleSheet.absoluteFill}
        />
        <View style={styles.day}>
          <DayBox value={date} disabled icon={false} />
        </View>
        {selected && <Text style={styles.total}>{`${selected.name ?? ''} 今日签到${selected.records.length}次`}</Text>}
      </View>
      <View style={styles.strip}>
        {groups.length > 0 ? (
          <VirtualList
            data={groups}
            extraData={selected}
            numColumns={Math.floor(width / CELL_WIDTH)}
            keyExtractor={({ no }) => no}
            renderItem={renderCell}
          />
        ) : (
          <Empty text="没有签到记录" style={styles.empty} />
        )}
      </View>
    </SafeAreaView>
  );
});

const screenStyles = styleFactory(theme => ({
  screen: { flex: 1, backgroundColor: theme.fill_base },
  map: { flex: 1 },
  day: { position: 'absolute', top: theme.v_spacing_sm, left: theme.h_spacing_sm },
  total: {
    position: 'absolute',
    right: theme.h_spacing_md,
    bottom: theme.v_spacing_md,
    paddingHorizontal: theme.h_spacing_md,
    paddingVertical: 6,
    borderRadius: 16,
    backgroundColor: theme.brand_primary,
    fontSize: theme.font_size_base,
    color: theme.color_text_base_inverse,
  },
  strip: { height: 130 },
  empty: { minHeight: 0 },
  cell: { alignItems: 'center', paddingTop: theme.v_spacing_sm },
  ring: { padding: 1, borderWidth: 2, borderRadius: 27, borderColor: 'transparent' },
  selected: { borderColor: theme.brand_primary },
  name: { fontSize: theme.font_size_caption_sm, lineHeight: 18, color: theme.color_text_base },
}));
