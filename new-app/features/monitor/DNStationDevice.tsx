import { useMemo } from 'react';

import { CommonTabBar } from '~/core/kit/CommonTabBar';
import { CommonTabView } from '~/core/kit/CommonTabView';
import { useUnnormalizeParams, type LegacyNavigation } from '~/core/navigation/navigation';
import { CombinerBox } from '~/services/pv/devices/CombinerBox';
import { MicroWeatherStation } from '~/services/pv/devices/MicroWeatherStation';

import { GatewayList, GenerationMeter, InverterTab } from './deviceLists';

const page = { picture: require('./img/hlx.png'), backgroundColor: '#FFFFFF' };
const ground = { backgroundColor: '#F0F2F4' };
// A title brings 4 of its own on each side.
const tabStyle = { paddingHorizontal: 12 };

export function DNStationDevice() {
  const { id, status } = useUnnormalizeParams<{ id: string; status: string }>();
  const routes = useMemo(
    () => [
      { key: 'inverterTab', title: '逆变器', component: <InverterTab id={id} status={status} /> },
      { key: 'generationMeter', title: '发电电表', component: <GenerationMeter id={id} /> },
      { key: 'gateway', title: '网关', component: <GatewayList stationId={id} /> },
      { key: 'combinerBox', title: '汇流箱', component: <CombinerBox id={id} {...page} /> },
      { key: 'microWeatherStation', title: '微气象站', component: <MicroWeatherStation id={id} {...page} missing="--" beforeUnit=" " /> },
    ],
    [id, status],
  );
  return <CommonTabView routes={routes} scrollEnabled renderTabBar={bar => <CommonTabBar {...bar} tabStyle={tabStyle} />} style={ground} />;
}

DNStationDevice.navigationOptions = ({ navigation }: { navigation: LegacyNavigation }) => ({ title: navigation.getParam('name', '') });
