/*
 * Describes what combiner boxes and weather stations measure, each value computed from the device
 * and the moment asked for. Irradiance gives the bus voltage, which together with the inverter's
 * active power gives the string currents. Weather values hang on the customer's city.
 */
import { memoize, range } from 'es-toolkit';

import { DAY, HOUR, MINUTE } from '../clock';
import { drift, noise } from '../noise';
import { cityOf, weatherAt } from '../weather';
import { analog, runningState, temperature, type Measures, type Moment } from './measures';
import { irradianceAt } from './profiles';

/** What an inverter hands on of its direct current. */
const CONVERSION = 0.98;

/** Panels show nearly their whole voltage as soon as there is any light. */
function busVoltage({ device, time }: Moment): number {
  // At 1000 W/m² this is 585 + 6 × 6.91 = 626 V before the device's own offset.
  const irradiance = irradianceAt(device.orgNo, time);
  return irradiance > 0 ? 585 + 6 * Math.log1p(irradiance) + 8 * noise(device.id, 0) : 0;
}

/** No two strings are alike, but together they bring what their inverter takes. */
function stringCurrent(moment: Moment, string: number, strings: number): number {
  // Each string's deviation is taken off its neighbour's, the last pairing with the first, so the
  // shares add up to 1.
  const { device, active } = moment;
  const share = (1 + 0.02 * (noise(device.id, string) - noise(device.id, (string % strings) + 1))) / strings;
  // Zero power returns early, or darkness would give 0 / 0. With 16 strings, 49 kW at 625 V means
  // about 5 A each.
  return active && (1000 * active * share) / CONVERSION / busVoltage(moment);
}

/**
 * Boxes with equally many strings share one table.
 */
export const combinerBox = memoize((strings: number): Measures => ({
  BUS_U: analog('母线电压', 'V', busVoltage),
  GEN_T: temperature('箱内温度', 'GEN_T', 16),
  ...Object.fromEntries(
    range(1, strings + 1).map(string => [`R${string}_I`, analog(`第${string}路电流`, 'A', at => stringCurrent(at, string, strings))]),
  ),
  GEN_STATE: runningState,
}));

/**
 * Different seeds keep the swings independent; `pace` is in milliseconds.
 */
const swing = ({ device, time }: Moment, seed: number, pace: number) => drift(cityOf(device.orgNo) + seed, time / pace);

export const weatherStation: Measures = {
  GEN_RAD: analog('辐照度', 'W/㎡', ({ device, time }) => irradianceAt(device.orgNo, time)),
  GEN_WS: analog('风速', 'm/s', moment => 3 + 1.8 * swing(moment, 300, 9 * HOUR) + 0.8 * swing(moment, 400, 6 * MINUTE)),
  GEN_WD: analog('风向', '°', moment => 180 + 180 * swing(moment, 500, DAY)),
  GEN_T: analog('环境温度', '℃', ({ device, time }) => weatherAt(device.orgNo, time).temperature),
  GEN_HR: analog('环境湿度', '%RH', ({ device, time }) => weatherAt(device.orgNo, time).humidity),
  GEN_AP: analog('气压', 'Pa', ({ device, time }) => 102_900 - 85 * weatherAt(device.orgNo, time).temperature),
};
