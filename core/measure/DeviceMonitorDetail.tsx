import { uniqBy } from 'es-toolkit';
import { useMemo } from 'react';

import { Empty } from '~/core/kit/Empty';
import { useAppSelector } from '~/core/store/hooks';
import type { MeasureConfig } from '~/core/store/measure';

import { DeviceMeasureDetail } from './DeviceMeasureDetail';
import { useDeviceMeasureContext } from './DeviceMeasureProvider';
import type { MeasureBlock } from './measureItem';
import { MonitorMeasureItemMap, MonitorMeasurePhaseGroupList, MonitorMeasureSectionConfig as sections } from './monitorMeasures';
import { getMonitorLoad, selectDeviceMeasureConfig, selectDeviceMonitorRequesting } from './selectors';

const standardBlocks: readonly MeasureBlock[] = [
  { key: 'load', name: '负荷', type: 'phase-table', data: MonitorMeasurePhaseGroupList },
  { key: 'power', name: '电能', type: 'list', mode: 'paging', data: sections.power.items },
  { key: 'status', name: '状态', type: 'list', mode: 'paging', data: sections.status.items },
  { key: 'env', name: '环境', type: 'list', mode: 'paging', data: sections.env.items },
];

function blocksOf(config: readonly MeasureConfig[] = []): readonly MeasureBlock[] {
  const items = config.map(({ measureTag: key, name = key }) => ({ key, name }));
  const data = uniqBy(items, ({ key }) => key).filter(({ key }) => !MonitorMeasureItemMap[key]);
  return data.length ? [...standardBlocks, { key: 'more', name: '更多', type: 'list', mode: 'paging', data }] : standardBlocks;
}

function Failure({ error }: { error: Error }) {
  const { deviceId, refresh } = useDeviceMeasureContext();
  const loading = useAppSelector(state => selectDeviceMonitorRequesting(state, deviceId));
  return <Empty error={error} loading={loading} onRetry={refresh} />;
}

/** All that the provider's device measures: the standard tabs, and one for the rest of its configuration. */
export function DeviceMonitorDetail() {
  const { deviceId } = useDeviceMeasureContext();
  const config = useAppSelector(state => selectDeviceMeasureConfig(state, deviceId));
  const failure = useAppSelector(state => getMonitorLoad(state, deviceId)?.lastRequestFail || undefined);
  const blocks = useMemo(() => blocksOf(config), [config]);
  // A load by the SOAP service leaves a text there, and has told of its failure in the notice centre.
  return failure instanceof Error && failure.message ? <Failure error={failure} /> : <DeviceMeasureDetail data={blocks} />;
}
