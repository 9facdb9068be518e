import { byId } from '~/core/tools/byId';

import type { RequestAction } from '../requestState';
import { fetchRecords, recordsIn, type Id } from './archive';

/** A factory or bay as the server sent it; only the fields that this slice reads have types. */
export interface Station {
  id: Id;
  name?: string;
  className?: string;
  [field: string]: unknown;
}

export interface Device {
  id?: Id;
  devId?: Id;
  name?: string;
  className?: string;
  /** The tree views that showed the device, the latest last. */
  views?: Id[];
}

export const stationState = {
  factoryStation: byId<Station>(),
  bay: byId<Station>(),
  dev: byId<Device>(),
};

export const FACTORY_INFO = 'FACTORY_INFO';
export const BAY_INFO = 'BAY_INFO';

export const loadFactoryInfo = (subburoNo: string, factoryId?: Id) =>
  fetchRecords(FACTORY_INFO, 'getFactoryInfo', { subburoNo, factoryId });
export const loadFactoryList = () => fetchRecords(FACTORY_INFO, 'getFactoryList');
export const loadBayList = (baytype?: string, subburoNo?: string) => fetchRecords(BAY_INFO, 'getBayList', { baytype, subburoNo });

/** Keeps factories or bays, each also as a device. */
export const keepStations =
  (field: 'factoryStation' | 'bay', defaultClass: string) =>
  (state: typeof stationState, { records }: RequestAction) => {
    for (const record of recordsIn<Station>(records)) {
      const { id, name, className = defaultClass } = record;
      state[field][id] = record;
      state.dev[id] = { ...state.dev[id], id, name, className };
    }
  };
