import { createReducer, type UnknownAction } from '@reduxjs/toolkit';

import type { Measurements } from '~/core/api/legacy/MeasureRequest';
import { byId } from '~/core/tools/byId';

import { mergeRequestState, type RequestAction, type RequestState } from './requestState';
import { recordsIn, type Id } from './resource/archive';

/** One measured point of a device; the kind in `className` says whether it is polled. */
export interface MeasureConfig {
  measureTag: string;
  name?: string;
  className?: string;
  [field: string]: unknown;
}

const initialState = {
  /** The latest values of a device, by measure tag. */
  dev: byId() as Measurements,
  monitorLoad: byId<RequestState>(),
  /** One day's values as [minute of the day, value], by `<device>_<tag>`. */
  history: byId<[minute: number, value: unknown][]>(),
  historyLoad: byId<RequestState>(),
  /** Loads of the meters of an organisation or a PV station. */
  orgMeasureLoad: byId<RequestState>(),
  devMeasureConfig: byId<MeasureConfig[]>(),
  devMeasureConfigLoad: byId<RequestState>(),
};

export type MeasureState = typeof initialState;

declare module '~/core/store/AppStore' {
  interface RootState {
    measure: MeasureState;
  }
}

export const DEV_MEASURE = 'DEV_MEASURE';
export const DEV_MONITOR = 'DEV_MONITOR';
export const MEASURE_HISTORY = 'MEASURE_HISTORY';
export const ORG_MEASURE = 'ORG_MEASURE';
export const PV_MEASURE = 'PV_MEASURE';
export const DEV_MEASURE_CONFIG = 'DEV_MEASURE_CONFIG';

interface MeasureAction extends RequestAction {
  devId: Id;
  measureTag: string;
  orgNo: Id;
  epowerid: Id;
}

const historyKey = ({ devId, measureTag }: MeasureAction) => `${devId}_${measureTag}`;

/** Where the request state of each load lies. */
const loads: Record<string, [field: keyof MeasureState & `${string}Load`, keyOf: (action: MeasureAction) => Id]> = {
  [DEV_MONITOR]: ['monitorLoad', ({ devId }) => devId],
  [MEASURE_HISTORY]: ['historyLoad', historyKey],
  [ORG_MEASURE]: ['orgMeasureLoad', ({ orgNo }) => orgNo],
  [PV_MEASURE]: ['orgMeasureLoad', ({ epowerid }) => epowerid],
  [DEV_MEASURE_CONFIG]: ['devMeasureConfigLoad', ({ devId }) => devId],
};

const toPoint = ({ time, value }: { time?: string; value?: unknown }): [number, unknown][] => {
  const [, hours, minutes] = /^(\d{1,2}):(\d{2})$/.exec(time ?? '') ?? [];
  return hours && minutes && value != null ? [[Number(hours) * 60 + Number(minutes), value]] : [];
};

/** Measured values, and how the loads of them stand. */
export const measure = createReducer(initialState, builder => {
  builder.addCase(DEV_MEASURE, (state, { record }: UnknownAction & { record?: Measurements }) => {
    for (const [devId, readings] of Object.entries(record ?? {})) Object.assign((state.dev[devId] ??= byId()), readings);
  });
  for (const [type, [field, keyOf]] of Object.entries(loads)) {
    builder.addCase(type, (state, action: MeasureAction) => {
      const key = keyOf(action);
      state[field][key] = mergeRequestState(action)(state[field][key]);
      if (!action.records) return;
      if (type === MEASURE_HISTORY) state.history[key] = recordsIn<object>(action.records).flatMap(toPoint);
      if (type === DEV_MEASURE_CONFIG) state.devMeasureConfig[key] = recordsIn(action.records);
    });
  }
});
