import { CommonTabView, type TabRoute } from '~/core/kit/CommonTabView';
import { configuredMeasureKeys, DeviceMeasureProvider } from '~/core/measure/DeviceMeasureProvider';
import { DeviceMonitorDetail } from '~/core/measure/DeviceMonitorDetail';
import { MonitorMeasureItemMap } from '~/core/measure/monitorMeasures';
import { useUnnormalizeParams } from '~/core/navigation/navigation';
import { useAreParamsGone } from '~/core/navigation/params';
import { ParamsGone } from '~/core/navigation/withHandedParams';

import type { EntityRequest } from '../vocabulary';
import { DeviceDefect } from './DeviceDefect';
import { DeviceInfo } from './DeviceInfo';

const OneDeviceMonitor = ({ className, entityId }: Pick<EntityRequest, 'className' | 'entityId'>) => (
  <DeviceMeasureProvider deviceId={entityId} getMeasureKeys={configuredMeasureKeys} defaultActiveMeasureItem={MonitorMeasureItemMap.GEN_Pt}>
    <DeviceMonitorDetail deviceClass={className} />
  </DeviceMeasureProvider>
);

/** All that is known of one device: its form, its live values and its flaws. */
export function ModelEntityTopTab() {
  const { className, entityId } = useUnnormalizeParams<EntityRequest>();
  if (useAreParamsGone()) return <ParamsGone />;
  const tabs: TabRoute[] = [
    { key: 'info', title: '设备详情', component: <DeviceInfo className={className} entityId={entityId} /> },
    { key: 'realTime', title: '实时监控', component: <OneDeviceMonitor className={className} entityId={entityId} /> },
    { key: 'defect', title: '缺陷记录', component: <DeviceDefect entityId={entityId} /> },
  ];
  return <CommonTabView routes={tabs} divider={false} swipeEnabled={false} />;
}
