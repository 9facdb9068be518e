import { skipToken } from '@tanstack/react-query';
import { useState } from 'react';

import { CommonTabView } from '~/core/kit/CommonTabView';
import { Empty } from '~/core/kit/Empty';
import { useUnnormalizeParams, type LegacyNavigation } from '~/core/navigation/navigation';
import { useRequest } from '~/core/query/useRequest';

import { DetailRow } from './DetailRow';
import { getInverterBasicInfo } from './endpoints';
import { HistoryInfoView } from './HistoryInfoView';
import { RealTimeInfoView } from './RealTimeInfoView';

const plate = [
  ['投运日期', 'tyrq'],
  ['生产厂家', 'sccj'],
  ['型号', 'xh'],
  ['出厂编号', 'ccbh'],
  ['装机容量（kWp）', 'zjrl'],
] as const;

function BaseInfoView({ deviceId }: { deviceId?: string }) {
  const { data, error, isValidating } = useRequest(getInverterBasicInfo, deviceId ? { id: deviceId } : skipToken);
  if (!data) return <Empty text="没有数据" loading={isValidating} error={error} />;
  return plate.map(([label, field]) => <DetailRow key={field} label={label} value={data[field] ?? '--'} />);
}

const ground = { backgroundColor: '#FFFFFF' };

export function DNStationDeviceDetail() {
  const { deviceId, type, tab } = useUnnormalizeParams<Record<'deviceId' | 'type' | 'tab', string>>();
  const [index, setIndex] = useState(Number.parseInt(tab ?? '0', 10));
  const routes = [
    { key: 'inverterTab', title: '实时信息', component: <RealTimeInfoView deviceId={deviceId} onChangeTab={setIndex} /> },
    { key: 'history', title: '历史信息', component: <HistoryInfoView deviceId={deviceId} onChangeTab={setIndex} /> },
    ...(type === 'inverter' ? [{ key: 'basic', title: '基础信息', component: <BaseInfoView deviceId={deviceId} /> }] : []),
  ];
  return <CommonTabView routes={routes} index={routes[index] ? index : 0} onIndexChange={setIndex} style={ground} />;
}

DNStationDeviceDetail.navigationOptions = ({ navigation }: { navigation: LegacyNavigation }) => ({
  title: navigation.getParam('name', ''),
});
