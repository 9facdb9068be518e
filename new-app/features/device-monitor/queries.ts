import { queryOf } from '~/core/api/call';

import { getDeviceMeasureHistory, getDeviceMeasureHistoryInHighPrecision, type MeasureHistoryParams } from './endpoints';

export const queryDeviceMeasureHistory = (params: MeasureHistoryParams) => queryOf(getDeviceMeasureHistory, params);

export const queryDeviceMeasureHistoryInHighPrecision = (params: MeasureHistoryParams) =>
  queryOf(getDeviceMeasureHistoryInHighPrecision, params);
