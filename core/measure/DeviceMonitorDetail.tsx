import { uniqBy } from 'es-toolkit';
import { useMemo } from 'react';

import { Empty } from '~/core/kit/Empty';
import { useAppSelector } from '~/core/store/hooks';
import type { MeasureConfig } from '~/core/store/measure';

import { DeviceMeasureDetail } from './DeviceMeasureDetail';
import { useDeviceMeasureContext } from './DeviceMeasureProvider';
import type { MeasureBlock } from './measureItem';
import {
  LINKED_CLASSES,
  linkStateItem,
  MonitorMeasureItemMap,
  MonitorMeasurePhaseGroupList,
  MonitorMeasureSectionConfig as sections,
} from './monitorMeasures';
import { getMonitorLoad, selectDeviceMeasureConfig, selectDeviceMonitorRequesting } from './selectors';

const linkedStatus = sections.status.items.map(item => (item.key === linkStateItem.key ? linkStateItem : item));

function blocksOf(config: readonly MeasureConfig[] = [], deviceClass?: string): readonly MeasureBlock[] {
  const status = LINKED_CLASSES.includes(deviceClass) ? linkedStatus : sections.status.items;
  const standard: MeasureBlock[] = [
    { key: 'load', name: '负荷', type: 'phase-table', data: MonitorMeasurePhaseGroupList },
    { key: 'power', name: '电能', type: 'list', mode: 'paging', data: sections.power.items },
    { key: 'status', name: '状态', type: 'list', mode: 'paging', data: status },
    { key: 'env', name: '环境', type: 'list', mode: 'paging', data: sections.env.items },
  ];
  const items = config.map(({ measureTag: key, name = key }) => ({ key, name }));
  const data = uniqBy(items, ({ key }) => key).filter(({ key }) => !MonitorMeasureItemMap[key]);
  return data.length ? [...standard, { key: 'more', name: '更多', type: 'list', mode: 'paging', data }] : standard;
}

function Failure({ error }: { error: Error }) {
  const { deviceId, refresh } = useDeviceMeasureContext();
  const loading = useAppSelector(state => selectDeviceMonitorRequesting(state, deviceId));
  return <Empty error={error} loading={loading} onRetry={refresh} />;
}

/**
 * All that the provider's device measures: the standard tabs, and one for the rest of its configuration. Without its class, a meter's
 * link would read as a breaker that is open while the meter is online.
 */
export function DeviceMonitorDetail({ deviceClass }: { deviceClass?: string }) {
  const { deviceId } = useDeviceMeasureContext();
  const config = useAppSelector(state => selectDeviceMeasureConfig(state, deviceId));
  const failure = useAppSelector(state => getMonitorLoad(state, deviceId)?.lastRequestFail || undefined);
  const blocks = useMemo(() => blocksOf(config, deviceClass), [config, deviceClass]);
  // A load by the SOAP service leaves a text there, and has told of its failure in the notice centre.
  return failure instanceof Error && failure.message ? <Failure error={failure} /> : <DeviceMeasureDetail data={blocks} />;
}
