import { Stack } from 'expo-router';

import { MonitorDeviceSelectors } from '~/core/equipment/monitorDevice';
import { MonitorDevicePicker } from '~/core/equipment/MonitorDevicePicker';
import type { CommonTabBarProps } from '~/core/kit/CommonTabBar';
import { CommonTabView, type TabRoute } from '~/core/kit/CommonTabView';
import { configuredMeasureKeys, DeviceMeasureProvider } from '~/core/measure/DeviceMeasureProvider';
import { DeviceMonitorDetail } from '~/core/measure/DeviceMonitorDetail';
import { MonitorMeasureItemMap } from '~/core/measure/monitorMeasures';
import { useRemoteSwitchPress } from '~/core/measure/useRemoteSwitchPress';
import { useAppSelector } from '~/core/store/hooks';

import { HeaderTabBar } from './HeaderTabBar';
import { MeterDisplay } from './MeterDisplay';

function Detail() {
  const deviceClass = useAppSelector(state => MonitorDeviceSelectors.currentDevicePath(state)?.at(-1)?.className);
  return <DeviceMonitorDetail deviceClass={deviceClass} />;
}

const tabs: readonly TabRoute[] = [
  { key: 'detail', title: '实时监测', component: <Detail /> },
  { key: 'meter', title: '电表示数', component: <MeterDisplay /> },
];

const renderTabBar = (bar: CommonTabBarProps<TabRoute>) => <Stack.Screen options={{ headerTitle: () => <HeaderTabBar {...bar} /> }} />;

/** The live values of the monitored device, as tables and as a meter would show them. */
export function Monitor() {
  const deviceId = useAppSelector(MonitorDeviceSelectors.currentDeviceId);
  const onPress = useRemoteSwitchPress(deviceId);
  return (
    <DeviceMeasureProvider
      deviceId={deviceId}
      getMeasureKeys={configuredMeasureKeys}
      defaultActiveMeasureItem={MonitorMeasureItemMap.GEN_Pt}
      onMeasureItemPress={onPress}
    >
      <MonitorDevicePicker />
      <CommonTabView routes={tabs} swipeEnabled={false} renderTabBar={renderTabBar} />
    </DeviceMeasureProvider>
  );
}
