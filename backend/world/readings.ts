import { round } from 'es-toolkit';

import { FIRST_DAY, MINUTE, SECOND, thisSecond } from './clock';
import type { Equipment } from './equipment';
import { isOnline, lostLinkAt } from './plant/links';
import { linkState, type Measure } from './plant/measures';
import { measuresOf } from './plant/measuresOf';
import { energyBetween, powerCurve } from './plant/power';

export type Point = [time: number, value: number];

/** Gives the values for rising times between two. */
function samplerOf(device: Equipment, measure: Measure, from: number, to: number): ((time: number) => number) | undefined {
  if (measure.className === 'UnibitControl') return undefined;
  if (measure.className !== 'Cumulant') {
    const powerAt = powerCurve(device, from, to);
    return time => measure.value({ device, time, ...powerAt(time) });
  }
  // A counter goes on from its last point, which spares adding up the years for each.
  let [countedTo, count] = [-Infinity, 0];
  return time => {
    const start = measure.countsFrom(time);
    if (countedTo < start) [countedTo, count] = [start, 0];
    count += energyBetween(device, countedTo, time, measure.counter);
    countedTo = time;
    return count;
  };
}

function pointsAt(device: Equipment, tag: string, times: number[]): Point[] {
  const measures = measuresOf(device);
  const measure = Object.hasOwn(measures, tag) ? measures[tag] : undefined;
  const [first, now] = [device.since ?? FIRST_DAY, Date.now()];
  const reported = times.filter(time => time >= first && time <= now && (measure === linkState || isOnline(device, time)));
  const sample = measure && reported.length ? samplerOf(device, measure, reported[0]!, reported.at(-1)!) : undefined;
  // Adding 0 turns -0 into 0.
  return sample ? reported.map(time => [time, round(sample(time), 3) + 0]) : [];
}

/** What a device reported at a time. Nothing for a tag that is not its own, for the future, or while its link was lost. */
export const readingOf = (device: Equipment, tag: string, time = thisSecond()): number | undefined => pointsAt(device, tag, [time])[0]?.[1];

/** The newest that a device has reported: of this second, or of the last one before its link was lost. */
export function latestOf(device: Equipment, tag: string): Point | undefined {
  const now = thisSecond();
  const lost = lostLinkAt(device, now);
  return pointsAt(device, tag, [now])[0] ?? (lost && pointsAt(device, tag, [lost.from - SECOND])[0]);
}

/** What it reported at each whole multiple of `step` between two times, both included. */
export function curveOf(device: Equipment, tag: string, from: number, to: number, step = 5 * MINUTE): Point[] {
  const first = FIRST_DAY + Math.max(0, Math.ceil((from - FIRST_DAY) / step)) * step;
  const length = Math.floor((Math.min(to, Date.now()) - first) / step) + 1;
  const times = Array.from({ length }, (_, at) => first + at * step);
  return pointsAt(device, tag, times);
}
