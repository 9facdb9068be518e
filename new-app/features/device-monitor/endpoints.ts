import dayjs from 'dayjs';
import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { businessCall, namedCall } from '~/core/api/legacyCall';
import { AsNumber, AsText, Label, listOf, OptionalText, rowsOf } from '~/core/api/replyParts';
import { entity, list, plain } from '~/core/api/takes';

/** "high-precision" has a point every few seconds, for the devices that record so finely. */
export type MonitorVariant = 'default' | 'high-precision';

const MeasureHistory = z.object({
  data: listOf(z.object({ time: OptionalText, value: OptionalText })),
  max: OptionalText,
  mmax: OptionalText,
  min: OptionalText,
  mmin: OptionalText,
});
export type MeasureHistory = z.infer<typeof MeasureHistory>;

export interface MeasureHistoryParams {
  deviceId: number | string;
  measureTag: string;
  startDate: Date;
  endDate: Date;
}

const timeText = (date: Date) => dayjs(date).format('YYYY-MM-DD HH:mm:ss');

export const getDeviceMeasureHistory = endpoint({
  name: ['device-measure', 'history'],
  via: 'micro',
  path: 'tqfcommon-microservice-business/common/queryHisMeasureData2',
  send: ({ deviceId, measureTag, startDate, endDate }: MeasureHistoryParams) => ({
    query: { id: deviceId, measuretag: measureTag, dateStrstart: timeText(startDate), dateStrend: timeText(endDate) },
  }),
  take: entity(MeasureHistory),
});

export const getDeviceMeasureHistoryInHighPrecision = endpoint({
  ...getDeviceMeasureHistory,
  name: ['device-measure', 'history', 'high-precision'],
  path: 'externormal-microservice-business/common/queryRealTimeHisMeasureData',
});

const DeviceMeasureItem = z.looseObject({ measuretag: AsText, value: Label, measurename: OptionalText, unit: OptionalText });
export type DeviceMeasureItem = z.infer<typeof DeviceMeasureItem>;

/** The current values of all tags of a device. */
export const getDeviceMeasureData = endpoint({
  name: ['measure', 'device-measure-data'],
  via: 'micro',
  path: 'tqfcommon-microservice-business/common/batchQueryMeasure',
  send: (id: string) => ({ query: { id } }),
  background: true,
  take: list(DeviceMeasureItem),
});

export interface DeviceTreeNode {
  id: string;
  name: string;
  classname: string;
  /** Only such a node can be picked. */
  hasRealTimeMeasurement: boolean;
  children?: DeviceTreeNode[] | null;
}

const DeviceTreeNode: z.ZodType<DeviceTreeNode> = z.object({
  id: AsText,
  name: Label,
  classname: Label,
  hasRealTimeMeasurement: z.boolean().catch(false),
  children: z.lazy(() => rowsOf(DeviceTreeNode)).nullish(),
});

/** The whole tree in one reply. */
export const getDeviceTree = endpoint({
  name: ['device-monitor', 'device-tree'],
  via: 'micro',
  path: (variant: MonitorVariant) =>
    `externormal-microservice-business/common/${variant === 'high-precision' ? 'getRealTimeMeasureFullLoadingTreeData' : 'getEwgFullLoadingTreeData'}`,
  send: () => ({ query: { biztype: '01', grantFlag: 'T' } }),
  take: list(DeviceTreeNode),
});

const MeasureConfigItem = z.object({ className: Label, devId: AsNumber, id: AsNumber, measureTag: AsText, name: Label });

export const getDeviceMonitorConfig = endpoint({
  name: ['pdom', 'device-monitor'],
  via: 'legacy',
  send: (devId: number) => businessCall({ module: 'RESOURCE', method: 'getMeasureConfig', params: { devId } }),
  take: plain(listOf(MeasureConfigItem)),
});

const WiringItem = z.object({ appType: Label, id: AsNumber, name: Label, type: Label });
export type WiringItem = z.infer<typeof WiringItem>;

export const getWiringList = endpoint({
  name: 'wiring-list',
  via: 'legacy',
  send: (orgNo: string) => namedCall('wiring_list', { orgNo }),
  take: plain(listOf(WiringItem)),
});
