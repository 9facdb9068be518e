import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { View } from 'react-native';

import { call, queryOf } from '~/core/api/call';
import { Empty } from '~/core/kit/Empty';
import { VirtualList } from '~/core/list/VirtualList';
import { useNavigation } from '~/core/navigation/navigation';
import { usePagingListState } from '~/core/paging/usePagingListState';
import { Text } from '~/core/ui/Text';
import type { CardValue } from '~/services/pv/DeviceCard';
import { getInverters, type InverterRecord } from '~/services/pv/devices/endpoints';
import { useStationScope } from '~/services/pv/useStationScope';

import { CommonFilterView, DEVICE_STATES } from './CommonFilterView';
import { getGateways, getGenerationMeters, type GatewayRecord, type GenerationMeterRecord } from './endpoints';
import { energyValue, MonitorCard, StateTag } from './MonitorCard';

const emptyStyle = { backgroundColor: 'transparent' };
const lastGap = { paddingBottom: 12 };

interface DeviceItemProps {
  device: { id: string; name: string; status: string };
  values: CardValue[];
  type?: 'inverter';
}

function DeviceItem({ device: { id, name, status }, values, type }: DeviceItemProps) {
  const { navigate } = useNavigation();
  return (
    <MonitorCard
      title={name || '--'}
      tag={<StateTag state={status} isGreen={status !== '离线'} />}
      values={values}
      onPress={id ? () => navigate('DNStationDeviceDetail', { name, deviceId: id, type }) : undefined}
    />
  );
}

const renderInverter = ({ item }: { item: InverterRecord }) => (
  <DeviceItem
    device={item}
    type="inverter"
    values={[energyValue('当日发电量', item.curfdl), ['有功功率', item.gl, 'kW'], ['温度', item.t, '℃'], ['频率', item.pl, 'Hz']]}
  />
);

export function InverterTab({ id, status }: { id?: string; status?: string }) {
  const scope = useStationScope(id);
  const [states, setStates] = useState(status ? DEVICE_STATES.filter(state => state === status) : DEVICE_STATES);
  // The chips filter on the phone, so all come in one request.
  const [{ data, refreshControl, ListEmptyComponent }] = usePagingListState({
    request: (_start, _limit, options) => call(getInverters, { start: 0, limit: 1000, ...scope }, options),
    emptyStyle,
  });
  return (
    <>
      <CommonFilterView states={DEVICE_STATES} selected={states} onChange={setStates} />
      <VirtualList
        data={data?.filter(inverter => states.includes(inverter.status))}
        renderItem={renderInverter}
        refreshControl={refreshControl}
        ListEmptyComponent={ListEmptyComponent}
        contentContainerStyle={lastGap}
      />
    </>
  );
}

const renderMeter = ({ item }: { item: GenerationMeterRecord }) => (
  <DeviceItem device={item} values={[energyValue('正向有功电度', item.supwh), ['总有功功率', item.pt, 'kW'], ['总功率因数', item.pft]]} />
);

export function GenerationMeter({ id }: { id?: string }) {
  const [list] = usePagingListState({
    request: (start, limit, options) => call(getGenerationMeters, { start, limit, epowerid: id }, options),
    emptyStyle,
  });
  return <VirtualList {...list} renderItem={renderMeter} />;
}

const renderGateway = ({ item: { name, lastReadTime, onlineStatus } }: { item: GatewayRecord }) => (
  <View className="mx-3 mt-3 flex-row items-center gap-3 rounded-xl bg-white p-3">
    <View className="flex-1 gap-1">
      <Text className="text-[15px] font-medium text-black/85">{name}</Text>
      <Text className="text-xs text-black/45">{lastReadTime}</Text>
    </View>
    <StateTag state={onlineStatus} isGreen={onlineStatus === '在线'} />
  </View>
);

export function GatewayList({ stationId }: { stationId?: string }) {
  const { data, error, isPending, refetch } = useQuery(queryOf(getGateways, stationId));
  const [states, setStates] = useState(DEVICE_STATES);
  return (
    <VirtualList
      data={data?.list.filter(({ onlineStatus }) => states.includes(onlineStatus))}
      renderItem={renderGateway}
      ListHeaderComponent={<CommonFilterView states={DEVICE_STATES} selected={states} onChange={setStates} />}
      ListEmptyComponent={<Empty text="没有数据" loading={isPending} error={error} onRetry={refetch} style={emptyStyle} />}
      contentContainerStyle={lastGap}
    />
  );
}
