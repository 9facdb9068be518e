import { useState } from 'react';
import { Image, TextInput, View } from 'react-native';

import { CustomRefreshControl } from '~/core/kit/CustomRefreshControl';
import { Empty } from '~/core/kit/Empty';
import { LegacyIonicons } from '~/core/kit/icons/LegacyIonicons';
import { VirtualList } from '~/core/list/VirtualList';
import { useNavigation, useUnnormalizeParams } from '~/core/navigation/navigation';
import { useRequest } from '~/core/query/useRequest';
import { Pressable } from '~/core/ui/Pressable';
import { Text } from '~/core/ui/Text';
import { stationPicture } from '~/services/pv/stationPicture';

import { CommonFilterView } from './CommonFilterView';
import { getStationStates, type PowerStationStatusItem } from './endpoints';
import { energyValue, MonitorCard, StateTag } from './MonitorCard';

const STATES: readonly string[] = ['在线', '部分离线', '离线'];

const pictureSize = { width: 67, height: 67, borderRadius: 6 };
const noGround = { backgroundColor: 'transparent' };

function Item({ data }: { data: PowerStationStatusItem }) {
  const { id, name, onlineStatusName: state } = data;
  const { navigate } = useNavigation();
  const picture = stationPicture(data.pic, require('./img/default_elec_icon.png'));
  return (
    <MonitorCard
      picture={<Image source={picture} resizeMode="stretch" style={pictureSize} />}
      title={name}
      tag={<StateTag state={state} isGreen={state === '在线'} />}
      values={[
        ['装机容量', data.installedCapacity, 'kWp'],
        ['发电功率', data.pt, 'kW'],
        energyValue('当日发电', data.curDayEle),
        energyValue('累计发电', data.totalEle),
      ]}
      onPress={() => navigate('DNStationDevice', { id, name })}
    />
  );
}

const renderItem = ({ item }: { item: PowerStationStatusItem }) => <Item data={item} />;

export function DNMonitorList() {
  const { off, partOff } = useUnnormalizeParams<{ off: string; partOff: string }>();
  const [typed, setTyped] = useState('');
  const [filter, setFilter] = useState({
    states: off || partOff ? STATES.filter(state => state === off || state === partOff) : STATES,
    text: '',
  });
  const apply = (states: readonly string[]) => setFilter({ states, text: typed });
  const search = () => apply(filter.states);
  const { data, error, isValidating, mutate } = useRequest(getStationStates);
  return (
    <View className="flex-1 bg-[#F0F2F4]">
      <View className="bg-white px-3 pt-3">
        <View className="h-9 flex-row items-center rounded-full bg-black/4 pl-3">
          <LegacyIonicons name="md-search" size={18} color="#8C8C8C" />
          <TextInput
            placeholder="输入电站名称"
            placeholderTextColor="#BFBFBF"
            returnKeyType="search"
            value={typed}
            onChangeText={setTyped}
            onSubmitEditing={search}
            className="h-full min-w-0 flex-1 px-2 py-0 text-sm text-foreground outline-none"
          />
          <View className="h-4 w-px bg-black/15" />
          <Pressable onPress={search} className="h-full justify-center px-4">
            <Text className="text-sm text-brand">搜索</Text>
          </Pressable>
        </View>
      </View>
      <CommonFilterView states={STATES} selected={filter.states} onChange={apply} />
      <VirtualList
        data={data?.filter(({ name, onlineStatusName }) => filter.states.includes(onlineStatusName) && name.includes(filter.text))}
        keyExtractor={({ id }) => id}
        renderItem={renderItem}
        refreshControl={<CustomRefreshControl loading={isValidating} error={error} onRefresh={mutate} />}
        ListEmptyComponent={<Empty loading={isValidating} error={error} text="暂无数据" style={noGround} />}
        ListFooterComponent={<View className="h-3" />}
      />
    </View>
  );
}
