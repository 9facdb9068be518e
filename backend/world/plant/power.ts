import { clamp, range } from 'es-toolkit';

import { FIRST_DAY, HOUR, MINUTE } from '../clock';
import type { Equipment } from '../equipment';
import { hoursAt } from './Profile';
import { strandsOf, type Strand } from './strands';

/** In kW and kvar. Drawn power counts upward; at a PV station or inverter, generated power does. */
export interface Power {
  active: number;
  reactive: number;
}

/** The power through a device, for any time between two. Asking it often is much cheaper than making it. */
export function powerCurve(device: Equipment, from: number, to: number): (time: number) => Power {
  const strands = strandsOf(device, from, to + 1);
  return time => {
    const power = { active: 0, reactive: 0 };
    for (const strand of strands) {
      if (time < strand.from || time >= strand.to) continue;
      const share = strand.profile.shareAt(strand.seed, time);
      power.active += strand.active * share;
      power.reactive += strand.reactive * share;
    }
    return power;
  };
}

export const QUARTER = 15 * MINUTE;

/** The active power through some devices together, at each quarter of an hour from a full hour on and up to the present. Cheap for a year. */
export function powerByQuarter(devices: readonly Equipment[], from: number, until: number): Float64Array {
  const to = Math.min(until, Date.now() + 1);
  const sums = new Float64Array(Math.max(Math.ceil((to - from) / QUARTER), 0));
  for (const strand of devices.flatMap(device => strandsOf(device, from, to))) {
    if (strand.active) strand.profile.addQuarters(sums, hoursAt(from) * 4, strand.active, strand.seed, strand.from, strand.to);
  }
  return sums;
}

/** Which of a meter's four counters. Without a word it is the active energy that went forward: bought, used or generated. */
export interface Counter {
  reactive?: boolean;
  /** Against the device's direction: at an incoming bay, what the PV fed into the grid. */
  reverse?: boolean;
}

const startOfHour = (time: number) => FIRST_DAY + Math.floor(hoursAt(time)) * HOUR;

function netByHour(strands: Strand[], side: keyof Power, from: number, to: number): Float64Array {
  const firstHour = Math.floor(hoursAt(from));
  const sums = new Float64Array(Math.ceil(hoursAt(to)) - firstHour);
  for (const strand of strands) {
    const [start, end] = [Math.max(from, strand.from), Math.min(to, strand.to)];
    if (strand[side] && start < end) strand.profile.addEnergy(sums, firstHour, strand[side], strand.seed, start, end);
  }
  return sums;
}

/**
 * The energy through a device in kWh or kvarh, for each hour of the clock that lies between two times, whole or in part: `[0]` is the
 * hour of `from`. It ends with the present hour. As at a real meter, an hour is netted and goes to one direction.
 */
export function energyByHour(device: Equipment, from: number, until: number, { reactive, reverse }: Counter = {}): Float64Array {
  const to = Math.min(until, Date.now());
  if (!(from < to)) return new Float64Array();
  const [first, last] = [startOfHour(from), startOfHour(to - 1)];
  const strands = strandsOf(device, first, last + HOUR);
  const side = reactive ? 'reactive' : 'active';
  const sign = reverse ? -1 : 1;
  const hours = netByHour(strands, side, first, last + HOUR);
  for (let at = 0; at < hours.length; at += 1) hours[at] = hours[at]! * sign > 0 ? hours[at]! * sign : 0;

  // Where PV can turn the flow within an hour, the counter waits at the most it has shown, and at what the whole hour brings.
  const turns = strands.some(strand => strand[side] < 0);
  const countedBy = (time: number, hour: number, whole = 0) => {
    if (!whole || time === hour + HOUR) return whole;
    const marks = [time, ...(turns ? range(hour, time, 5 * MINUTE) : [])];
    return clamp(Math.max(...marks.map(mark => sign * (netByHour(strands, side, hour, mark)[0] ?? 0))), 0, whole);
  };
  const before = countedBy(from, first, hours[0]);
  hours[hours.length - 1] = countedBy(to, last, hours.at(-1));
  hours[0]! -= before;
  return hours;
}

/** The area under the power curve between two times, and so the rise of the counter. Nothing is counted for the future. */
export function energyBetween(device: Equipment, from: number, to: number, counter?: Counter): number {
  let sum = 0;
  for (const energy of energyByHour(device, from, to, counter)) sum += energy;
  return sum;
}

/** The same in 24 parts, by the hour of China's clock in which it flowed: what a tariff asks for. */
export function energyByHourOfDay(device: Equipment, from: number, to: number, counter?: Counter): number[] {
  const sums = Array.from({ length: 24 }, () => 0);
  const start = Math.max(from, FIRST_DAY);
  const firstHour = Math.floor(hoursAt(start));
  const hours = energyByHour(device, start, to, counter);
  for (let at = 0; at < hours.length; at += 1) sums[(firstHour + at) % 24]! += hours[at]!;
  return sums;
}
