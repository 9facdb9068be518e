/*
 * Turns a device at one time into the values it reports, as tables of measures keyed by tag.
 * Analog and flag measures hold a function of a `Moment`, which brings the power along; a counter
 * holds only what to count and from when. No value is stored here: each is worked out anew from
 * power, breakers, episodes, weather and noise. Phases are split from the whole first, and
 * voltage, current and temperature build on the same helpers, so that the tags of one device agree
 * with each other.
 */
import { FIRST_DAY, HOUR, hourOfDay, MINUTE, SECOND, startOfDay } from '../clock';
import type { Equipment } from '../equipment';
import { drift, noise, seedOf } from '../noise';
import { weatherAt } from '../weather';
import { isClosed, isLive } from './breakers';
import { episodeAt, type EpisodeKind } from './episodes';
import { isOnline, isRunning } from './links';
import type { Counter, Power } from './power';
import { carrierOf, supplyOf } from './wiring';

/** A device at one time, with the power through it. */
export interface Moment extends Power {
  device: Equipment;
  time: number;
}

/** One thing that a device measures. `className` is the kind of the point, as the services name it. */
export type Measure = { name: string; unit?: string } & (
  | { className: 'Analog' | 'UnibitMeasurement'; value: (moment: Moment) => number }
  | { className: 'Cumulant'; counter: Counter; countsFrom: (time: number) => number }
  | { className: 'UnibitControl' }
);

/** By tag, in the order in which a device lists them. */
export type Measures = Record<string, Measure>;

type Value = (moment: Moment) => number;

export const analog = (name: string, unit: string | undefined, value: Value): Measure => ({ name, unit, className: 'Analog', value });

export const flag = (name: string, isSet: (moment: Moment) => unknown): Measure => ({
  name,
  className: 'UnibitMeasurement',
  // `isSet` may return anything truthy, such as the episode itself, and still reads as 1.
  value: moment => (isSet(moment) ? 1 : 0),
});

/**
 * Counts from `FIRST_DAY` unless told otherwise; `dayYield` hands in `startOfDay`, and so begins
 * anew each day.
 */
const counter = (name: string, unit: string, which: Counter, countsFrom: (time: number) => number = () => FIRST_DAY): Measure => ({
  name,
  unit,
  className: 'Cumulant',
  counter: which,
  countsFrom,
});

/** Between -1 and 1, and the same for all that watch one carrier. */
const wander = ({ device, time }: Moment, what: string, pace = 20 * MINUTE) => drift(carrierOf(device).id + seedOf(what), time / pace);

/**
 * The device's own episode goes before that of its carrier, so a meter also shows what is wrong
 * with the feeder it watches.
 */
const episodeOf = ({ device, time }: Moment, kind: EpisodeKind) =>
  episodeAt(device, kind, time) ?? episodeAt(carrierOf(device), kind, time);

/** What an episode makes of a tag while there is power, if one goes on. */
function raised(moment: Moment, kind: EpisodeKind, tag?: string) {
  const episode = episodeOf(moment, kind);
  // `undefined` lets callers fall back with `??` to the usual formula, while a level of 0 would
  // stand. The tag keeps a hot cable at R1_T from heating R2_T as well.
  if (!episode || (tag && episode.tag !== tag) || !isLive(moment.device, moment.time)) return undefined;
  // A level of 80 moves between 78.4 and 81.6.
  return episode.level * (1 + 0.02 * wander(moment, kind, 4 * MINUTE));
}

const apparent = ({ active, reactive }: Power) => Math.hypot(active, reactive);
/**
 * Without power this would be 0 / 0, so it reads 1. The sign of active power is dropped: -30 kW
 * with 40 kVar gives 0.6.
 */
const factor = (power: Power) => (apparent(power) ? Math.abs(power.active) / apparent(power) : 1);
/**
 * A carrier without capacity counts as not loaded, as dividing by `Infinity` gives 0.
 */
const loading = (moment: Moment) => apparent(moment) / (carrierOf(moment.device).capacity || Infinity);

const PHASES = ['a', 'b', 'c'];

/** The three parts always make the whole. */
function onPhase(moment: Moment, phase: number): Power {
  // Each phase takes its own wander less that of the next one round the ring, so the three
  // differences cancel out and the shares add up to 1.
  const part = (what: string, spread: number) =>
    spread * (wander(moment, what + phase, HOUR) - wander(moment, what + ((phase + 1) % 3), HOUR));
  const share = 1 / 3 + part('P', 0.012);
  // The further part for reactive power cancels out in the same way, but gives each phase a power
  // factor of its own.
  return { active: moment.active * share, reactive: moment.reactive * (share + part('Q', 0.008)) };
}

/** Against earth, at the bus bar: it is still there when the device's own breaker is open. */
function voltage({ device, time }: Moment, phase: number): number {
  // The first carrier is the device's own and is left out of the check below; an open breaker
  // further up gives 0 V.
  const [carrier = device, ...before] = supplyOf(device);
  if (!before.every(supplier => isClosed(supplier, time))) return 0;
  // All behind one transformer share its id, and with it the same noise and the same `lowVoltage`
  // episode.
  const bus = [carrier, ...before].find(({ className }) => className === 'PowerTransformer') ?? carrier;
  const low = episodeAt(bus, 'lowVoltage', time);
  // Highest at 2:00 and lowest at 14:00: 229 V becomes 231.29 V and 226.71 V.
  const usual = (carrier.root ? 5900 : 229) * (1 + 0.01 * Math.cos((Math.PI * (hourOfDay(time) - 2)) / 12));
  const swing = 0.008 * drift(Number(device.orgNo), time / (25 * MINUTE)) + 0.002 * drift(bus.id + phase, time / (15 * SECOND));
  // A low level replaces the daily curve too, but the swing and the difference between phases
  // stay.
  return (low?.level ?? usual) * (1 + swing + 0.004 * noise(bus.id, phase));
}

function current(moment: Moment, phase: number): number {
  const power = apparent(onPhase(moment, phase));
  // 22.9 kVA at 229 V make 100 A. Zero power returns before the division, as the voltage may be 0
  // as well; a moment must carry no power where the supply is cut.
  return power && (power * 1000) / voltage(moment, phase);
}

/** One measure for each phase, under the tags that `tagOf` gives. */
const byPhase = (tagOf: (letter: string, phase: number) => string, make: (name: string, phase: number, tag: string) => Measure): Measures =>
  Object.fromEntries(PHASES.map((letter, phase) => [tagOf(letter, phase), make(`${letter.toUpperCase()}相`, phase, tagOf(letter, phase))]));

const threePhase = (prefix: string, name: string, unit: string | undefined, value: (moment: Moment, phase: number) => number) =>
  byPhase(
    letter => prefix + letter,
    (phaseName, phase) => analog(phaseName + name, unit, moment => value(moment, phase)),
  );

/**
 * The total is worked out from the whole power, not added up from the phases, which would be wrong
 * for a power factor.
 */
const withTotal = (prefix: string, name: string, unit: string | undefined, value: (power: Power) => number): Measures => ({
  ...threePhase(prefix, name, unit, (moment, phase) => value(onPhase(moment, phase))),
  [`${prefix}t`]: analog(`总${name}`, unit, value),
});

export const currents = threePhase('GEN_I', '电流', 'A', current);

export const electrical: Measures = {
  ...threePhase('GEN_U', '电压', 'V', voltage),
  ...currents,
  ...withTotal('GEN_P', '有功功率', 'kW', ({ active }) => active),
  ...withTotal('GEN_Q', '无功功率', 'kVar', ({ reactive }) => reactive),
  ...withTotal('GEN_S', '视在功率', 'kVA', apparent),
  ...withTotal('GEN_PF', '功率因数', undefined, factor),
  GEN_SupWh: counter('正向有功电度', 'kWh', {}),
  GEN_SupVArh: counter('正向无功电度', 'kVarh', { reactive: true }),
  GEN_DmdWh: counter('反向有功电度', 'kWh', { reverse: true }),
  GEN_DmdVArh: counter('反向无功电度', 'kVarh', { reactive: true, reverse: true }),
};

/** A switch room follows the weather, but only half of the way. */
const roomTemperature = ({ device, time }: Moment) => 13 + weatherAt(device.orgNo, time).temperature / 2;
/**
 * Outdoor humidity of 60 gives 48 inside.
 */
const roomHumidity = ({ device, time }: Moment) => 12 + weatherAt(device.orgNo, time).humidity * 0.6;

/** `rise` is by how much it is warmer than the room at full load. */
export const temperature = (name: string, tag: string, rise: number) =>
  analog(
    name,
    '℃',
    moment =>
      raised(moment, 'hotCable', tag) ?? roomTemperature(moment) + rise * (0.1 + loading(moment) ** 1.5) + 0.6 * wander(moment, tag),
  );

export const cableTemperatures = byPhase(
  (_, phase) => `R${phase + 1}_T`,
  (phaseName, _, tag) => temperature(`${phaseName}电缆温度`, tag, 26),
);

/**
 * At half load the factor is 0.1 + 0.5 ** 1.5, about 0.45, so a winding is some 39 ℃ warmer than
 * the room.
 */
export const windingTemperatures = byPhase(
  letter => `GEN_T${letter}`,
  (phaseName, _, tag) => temperature(`${phaseName}绕组温度`, tag, 85),
);

export const ambientTemperature = analog('环境温度', '℃', roomTemperature);

export const surroundings: Measures = { GEN_T: ambientTemperature, GEN_HR: analog('环境湿度', '%RH', roomHumidity) };

/**
 * Humidity falls as load warms the cabinet, by 9 points at full load.
 */
export const insideCabinet: Measures = {
  R4_T: temperature('柜内温度（N相）', 'R4_T', 11),
  R1_HR: analog('柜内湿度', '%RH', moment => roomHumidity(moment) - 9 * loading(moment) + wander(moment, 'R1_HR')),
};

/**
 * Full load gives 43 to 67 mA, far below the limit of 300 that an episode passes.
 */
export const leakage = analog(
  '漏电电流',
  'mA',
  moment => raised(moment, 'leakage') ?? loading(moment) * (55 + 12 * wander(moment, 'GEN_I0')),
);
/**
 * The fixed seed 0 makes all devices show the same frequency at one time.
 */
export const frequency = analog('频率', 'Hz', ({ time }) => 50 + 0.03 * drift(0, time / (20 * SECOND)));
export const loadRate = analog('负载率', '%', moment => 100 * loading(moment));
export const dayYield = counter('日发电量', 'kWh', {}, startOfDay);

export const breakerState = flag('断路器状态', ({ device, time }) => isClosed(device, time));
/**
 * Unlike `breakerState`, this also needs each breaker before the device closed and no
 * `stoppedInverter` episode on the way.
 */
export const runningState = flag('运行状态', ({ device, time }) => isRunning(device, time));
/** 0 while it is online. */
export const linkState = flag('通讯状态', ({ device, time }) => !isOnline(device, time));
export const remoteControl: Measure = { name: '遥控分合闸', className: 'UnibitControl' };

/**
 * `R4_STATE` stays set without power, as it asks for the episode alone, while `R1_Ia` then falls
 * back to its usual value.
 */
export const faultSignals: Measures = {
  ...byPhase(
    (_, phase) => `R${phase + 1}_STATE`,
    phaseName => flag(`${phaseName}短路`, () => false),
  ),
  R1_Ia: analog('接地电流', 'A', moment => raised(moment, 'earthFault') ?? loading(moment) * (0.5 + 0.1 * wander(moment, 'R1_Ia'))),
  R4_STATE: flag('接地状态', moment => episodeOf(moment, 'earthFault')),
  // The relays are closed while all is well.
  R5_STATE: flag('短路故障继电器状态', () => true),
  R6_STATE: flag('超温故障继电器状态', moment => !episodeOf(moment, 'hotCable')),
};
