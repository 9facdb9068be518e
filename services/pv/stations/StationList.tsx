import { memo, useRef } from 'react';
import { Image, View } from 'react-native';

import { call } from '~/core/api/call';
import { primary } from '~/core/kit/colors';
import { LegacyIonicons } from '~/core/kit/icons/LegacyIonicons';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { VirtualList } from '~/core/list/VirtualList';
import { useNavigation } from '~/core/navigation/navigation';
import { usePagingListState } from '~/core/paging/usePagingListState';

import { DeviceCard } from '../DeviceCard';
import { getStations, type EpowerStationInfo } from '../endpoints';
import { stationPicture } from '../stationPicture';
import { StationSearchRow } from './StationSearchRow';

/** The router opens no group by itself, and "StationHome" alone is the tab of a user's own station. */
const STATION_TABS = '/StationTab/StationHome';

const Item = memo(function Item({ station }: { station: EpowerStationInfo }) {
  const { navigate } = useNavigation();
  const { id, name } = station;
  return (
    <DeviceCard
      picture={<Image source={stationPicture(station.pic, require('../img/default_station.png'))} style={styles.picture} />}
      title={name}
      tag={<LegacyIonicons name="ios-arrow-forward" size={18} color={primary} />}
      values={[
        ['装机容量', station.zjrl, 'kWp'],
        ['发电功率', station.fdgl, 'kW'],
        ['当日发电', station.drfd, 'kWh'],
        ['当日收益', station.drsy, '元'],
        ['累计发电', station.ljfd, 'kWh'],
        ['累计收益', station.ljsy, '元'],
      ]}
      onPress={() => navigate(STATION_TABS, { id, name })}
      style={styles.card}
    />
  );
});

export function StationList() {
  const { navigate } = useNavigation();
  const typed = useRef('');
  const listed = useRef('');
  const [list, { reset }] = usePagingListState({
    request(start, limit, options) {
      // Further pages belong to the search of the first, whatever has been typed since.
      if (start === 0) listed.current = typed.current;
      return call(getStations, { start, limit, name: listed.current }, options);
    },
  });
  return (
    <View style={styles.page}>
      <StationSearchRow
        onChangeText={text => (typed.current = text)}
        onSearch={reset}
        button="发电明细"
        onButtonPress={() => navigate('StationGeneratePowerDetail')}
      />
      <VirtualList {...list} keyExtractor={({ id }) => id} renderItem={({ item }) => <Item station={item} />} />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  card: { gap: 8, marginTop: 6, paddingHorizontal: 8 },
  picture: { width: 120, height: 60, borderRadius: 4 },
});
