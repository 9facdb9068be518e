import dayjs from 'dayjs';
import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { businessCall, namedCall } from '~/core/api/legacyCall';
import { OptionalText } from '~/core/api/replyParts';
import { entity, list, plain } from '~/core/api/takes';

/** "high-precision" has a point every few seconds, for the devices that record so finely. */
export type MonitorVariant = 'default' | 'high-precision';

const MeasureHistory = z.object({
  data: z.array(z.object({ time: OptionalText, value: OptionalText })),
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

const DeviceMeasureItem = z.looseObject({ measuretag: z.string(), value: z.string(), measurename: OptionalText, unit: OptionalText });
export type DeviceMeasureItem = z.infer<typeof DeviceMeasureItem>;

/** The current values of all tags of a device. */
export const getDeviceMeasureData = endpoint({
  name: ['measure', 'device-measure-data'],
  via: 'micro',
  path: 'tqfcommon-microservice-business/common/batchQueryMeasure',
  send: (id: string) => ({ query: { id } }),
  take: list(DeviceMeasureItem),
});

const DeviceTreeNode = z.object({
  id: z.string(),
  name: z.string(),
  classname: z.string(),
  /** Only such a node can be picked. */
  hasRealTimeMeasurement: z.boolean(),
  get children() {
    return z.array(DeviceTreeNode).nullish();
  },
});
export type DeviceTreeNode = z.infer<typeof DeviceTreeNode>;

/** The whole tree in one reply. */
export const getDeviceTree = endpoint({
  name: ['device-monitor', 'device-tree'],
  via: 'micro',
  path: (variant: MonitorVariant) =>
    `externormal-microservice-business/common/${variant === 'high-precision' ? 'getRealTimeMeasureFullLoadingTreeData' : 'getEwgFullLoadingTreeData'}`,
  send: () => ({ query: { biztype: '01', grantFlag: 'T' } }),
  take: list(DeviceTreeNode),
});

const MeasureConfigItem = z.object({ className: z.string(), devId: z.number(), id: z.number(), measureTag: z.string(), name: z.string() });

export const getDeviceMonitorConfig = endpoint({
  name: ['pdom', 'device-monitor'],
  via: 'legacy',
  send: (devId: number) => businessCall({ module: 'RESOURCE', method: 'getMeasureConfig', params: { devId } }),
  take: plain(z.array(MeasureConfigItem)),
});

const WiringItem = z.object({ appType: z.string(), id: z.number(), name: z.string(), type: z.string() });
export type WiringItem = z.infer<typeof WiringItem>;

export const getWiringList = endpoint({
  name: 'wiring-list',
  via: 'legacy',
  send: (orgNo: string) => namedCall('wiring_list', { orgNo }),
  take: plain(z.array(WiringItem)),
});
