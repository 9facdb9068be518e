import { skipToken } from '@tanstack/react-query';
import { useEffect, useMemo } from 'react';

import { useAnalysis } from '~/core/analysis/useAnalysis';
import { MonitorDeviceSelectors, type MonitorDevice } from '~/core/equipment/monitorDevice';
import { MonitorDevicePicker } from '~/core/equipment/MonitorDevicePicker';
import { notifyError } from '~/core/kit/errorNotice';
import { HeaderAction } from '~/core/kit/HeaderAction';
import { DeviceMeasureDetail } from '~/core/measure/DeviceMeasureDetail';
import { configuredMeasureKeys, DeviceMeasureProvider } from '~/core/measure/DeviceMeasureProvider';
import type { MeasureBlock } from '~/core/measure/measureItem';
import { selectDeviceMeasureConfig } from '~/core/measure/selectors';
import { loadDeviceMeasureConfig } from '~/core/measure/tasks';
import { useRemoteSwitchPress } from '~/core/measure/useRemoteSwitchPress';
import { useResumeEffect, type LegacyNavigation } from '~/core/navigation/navigation';
import { useAppDispatch, useAppSelector } from '~/core/store/hooks';
import { useSagaWatcher } from '~/core/store/tasks';
import { useFunc } from '~/core/tools/reactHooks';

import { setBaseMeasures } from '../slice';
import { getBaseMeasures } from './endpoints';
import { measureItemsOf } from './measureItemsOf';

const PV_MONITOR_KEY = 'pv';

const usePickedDevice = () => useAppSelector(state => MonitorDeviceSelectors.currentDevicePath(state, PV_MONITOR_KEY)?.at(-1));

/** Loaded once for the run of the app. After a failure, another device or a return to the tab asks again. */
function useBaseMeasures(deviceId?: MonitorDevice['id']) {
  const dispatch = useAppDispatch();
  const held = useAppSelector(({ pv }) => pv.pvBaseDevMeasureConfig);
  const { data, failed, retry } = useAnalysis(getBaseMeasures, held ? skipToken : undefined, { onError: notifyError });
  useEffect(() => {
    if (data) dispatch(setBaseMeasures(data));
  }, [dispatch, data]);
  const recover = useFunc(() => {
    if (failed) retry();
  });
  useEffect(recover, [recover, deviceId]);
  useResumeEffect(recover);
  return held;
}

function* loadOwnMeasures(deviceId?: MonitorDevice['id']) {
  if (deviceId) yield* loadDeviceMeasureConfig(deviceId);
}

function DevicePVMonitorDetail() {
  const device = usePickedDevice();
  const base = useBaseMeasures(device?.id)?.[device?.className ?? ''];
  const own = useAppSelector(state => selectDeviceMeasureConfig(state, device?.id));
  useSagaWatcher(loadOwnMeasures, device?.id);
  const blocks = useMemo(
    (): MeasureBlock[] => [{ key: 'all', type: 'list', mode: 'separate', data: measureItemsOf(base, own) }],
    [base, own],
  );
  return <DeviceMeasureDetail data={blocks} />;
}

/** The live values of one device of a station. */
export function PVMonitor() {
  const deviceId = usePickedDevice()?.id;
  const onPress = useRemoteSwitchPress(deviceId);
  return (
    <DeviceMeasureProvider deviceId={deviceId} getMeasureKeys={configuredMeasureKeys} onMeasureItemPress={onPress}>
      <MonitorDevicePicker monitorKey={PV_MONITOR_KEY} treeviewName="PhotovoltaicDeviceTree2" />
      <DevicePVMonitorDetail />
    </DeviceMeasureProvider>
  );
}

PVMonitor.navigationOptions = ({ navigation }: { navigation: LegacyNavigation }) => ({
  title: '监控',
  headerRight: () => <HeaderAction title="工况" onPress={() => navigation.navigate('PVMeasureState')} />,
});
