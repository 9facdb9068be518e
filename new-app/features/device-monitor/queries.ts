import { queryOptions } from '@tanstack/react-query';

import { queryOf } from '~/core/api/call';

import {
  getDeviceMeasureData,
  getDeviceMeasureHistory,
  getDeviceMeasureHistoryInHighPrecision,
  getDeviceMonitorConfig,
  getDeviceTree,
  getWiringList,
  type MeasureHistoryParams,
  type MonitorVariant,
} from './endpoints';

const POLL_INTERVAL = 10_000;
const WIRING_STALE_TIME = 5 * 60_000;

export const queryDeviceMeasureHistory = (params: MeasureHistoryParams) => queryOf(getDeviceMeasureHistory, params);

export const queryDeviceMeasureHistoryInHighPrecision = (params: MeasureHistoryParams) =>
  queryOf(getDeviceMeasureHistoryInHighPrecision, params);

const queryDeviceMeasureData = (id: number | string) => queryOf(getDeviceMeasureData, String(id));

export const pollDeviceMeasureData = (id: number | string) =>
  queryOptions({ ...queryDeviceMeasureData(id), refetchInterval: POLL_INTERVAL });

export const queryDeviceTree = (variant: MonitorVariant) => queryOf(getDeviceTree, variant);

export const queryDeviceMonitorConfig = (devId: number) => queryOf(getDeviceMonitorConfig, devId);

export const queryWiringList = (orgNo: string) => queryOptions({ ...queryOf(getWiringList, orgNo), staleTime: WIRING_STALE_TIME });
