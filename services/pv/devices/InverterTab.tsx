import { Image, View } from 'react-native';

import { call } from '~/core/api/call';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { VirtualList } from '~/core/list/VirtualList';
import { usePagingListState } from '~/core/paging/usePagingListState';

import { DeviceCard } from '../DeviceCard';
import { useStationScope } from '../useStationScope';
import { getInverters, type InverterRecord } from './endpoints';

const Inverter = ({ inverter }: { inverter: InverterRecord }) => (
  <DeviceCard
    picture={
      <View style={styles.side}>
        <Image source={require('../img/nbq.png')} style={styles.picture} />
      </View>
    }
    title={inverter.name}
    values={[
      ['当日发电量', inverter.curfdl, 'kWh'],
      ['功率', inverter.gl, 'kW'],
      ['累计发电量', inverter.ljfdl, 'kWh'],
      ['频率', inverter.pl, 'Hz'],
      ['温度', inverter.t, '℃'],
    ]}
    style={styles.card}
  />
);

export function InverterTab({ id }: { id?: string }) {
  const scope = useStationScope(id);
  const [list] = usePagingListState({ request: (start, limit, options) => call(getInverters, { start, limit, ...scope }, options) });
  return <VirtualList {...list} keyExtractor={inverter => inverter.id} renderItem={({ item }) => <Inverter inverter={item} />} />;
}

const styles = StyleSheet.create({
  card: { marginTop: 6, paddingHorizontal: 8 },
  side: { paddingEnd: 6, borderEndWidth: 1, borderColor: '#E9E9EF' },
  picture: { width: 68, height: 74 },
});
