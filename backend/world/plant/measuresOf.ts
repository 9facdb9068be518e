/*
 * Maps a piece of equipment to the table of measures it reports, keyed by tag. Shared groups are
 * spread into a few base tables, and these into one entry for each class that measures something.
 * A device with a non-zero string count skips the class lookup and gets a table built for that
 * count. A class without an entry yields an empty object, so callers can go over the keys without
 * a check.
 */
import { pick } from 'es-toolkit';

import type { ClassName, Equipment } from '../equipment';
import * as measure from './measures';
import type { Measures } from './measures';
import { combinerBox, weatherStation } from './solarMeasures';

/**
 * Where two groups carry the same tag, the later spread wins, so their order matters.
 */
const cabinet: Measures = {
  ...measure.electrical,
  ...measure.cableTemperatures,
  ...measure.insideCabinet,
  GEN_STATE: measure.breakerState,
  ...measure.surroundings,
  GEN_F: measure.frequency,
};

const switchgear: Measures = { ...cabinet, GEN_I0: measure.leakage, GEN_unictrl: measure.remoteControl };

const solar: Measures = { ...measure.electrical, DAY_SupWh: measure.dayYield, GEN_F: measure.frequency, GEN_STATE: measure.runningState };

/**
 * A tag has its meaning only together with the class: GEN_T is labelled for the N phase here, but
 * for the inside of the machine at an inverter.
 */
const fireWatch: Measures = {
  ...measure.currents,
  ...measure.cableTemperatures,
  GEN_T: measure.temperature('N相温度', 'GEN_T', 8),
  GEN_I0: measure.leakage,
};

/**
 * Bay and Breaker share one object, as do the three fire devices, so changing an entry in place
 * would change it for the others too.
 */
const byClass: Partial<Record<ClassName, Measures>> = {
  Bay: switchgear,
  Breaker: switchgear,
  SCREEN: cabinet,
  PowerTransformer: {
    ...measure.electrical,
    ...measure.cableTemperatures,
    ...measure.surroundings,
    ...measure.windingTemperatures,
    GEN_LoadRate: measure.loadRate,
  },
  COMMTERM: { GEN_STATE: measure.linkState },
  COMMMETER: { ...measure.electrical, GEN_STATE: measure.linkState },
  EpowerSystem: solar,
  Inverter: { ...solar, GEN_T: measure.temperature('机内温度', 'GEN_T', 38) },
  WeatherStation: weatherStation,
  FaultIndicator: { ...measure.currents, ...measure.cableTemperatures, R4_T: measure.ambientTemperature, ...measure.faultSignals },
  ElectricalFireWarningDeviceDtu: fireWatch,
  KingdunFireWarningDevice: fireWatch,
  SiterwellFireWarningDevice: fireWatch,
  Controller: {
    GEN_RUN: measure.runningState,
    ...pick(measure.electrical, ['GEN_Pt', 'GEN_PFt', 'GEN_Ua', 'GEN_Ub', 'GEN_Uc', 'GEN_Ia', 'GEN_Ib', 'GEN_Ic', 'GEN_SupWh']),
    GEN_LoadRate: measure.loadRate,
    GEN_F: measure.frequency,
    R1_T: measure.temperature('电机温度', 'R1_T', 45),
    ...measure.surroundings,
  },
};

/** What a device measures, by tag; nothing for a room or a station. */
export const measuresOf = ({ className, strings }: Equipment): Measures => (strings ? combinerBox(strings) : (byClass[className] ?? {}));
