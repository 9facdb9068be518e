import { queryOf } from '~/core/api/call';

import { getAlarmOverview, getFactoryStationList, getPowerFactorList, getPowerFactorNormalRate } from './endpoints';

export const queryFactoryStationList = () => queryOf(getFactoryStationList);

export const queryAlarmOverview = () => queryOf(getAlarmOverview);

export const queryPowerFactorList = (params: object = {}) => queryOf(getPowerFactorList, params);

export const queryPowerFactorNormalRate = () => queryOf(getPowerFactorNormalRate);
