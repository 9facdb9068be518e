/*
 * Hands out the readings of devices by tag over SOAP, `micro` and the legacy service: newest
 * values, curves, and the measures that a device has. `current` shapes the newest values for both
 * services that give them, and `history` makes the curve for `measure_data`. The `micro` and
 * legacy calls look a device up under the user's organisation, and an unknown one gives an empty
 * list rather than an error.
 */
import { z } from 'zod';

import { refuse, type Call } from '../answer';
import { BUSINESS, legacy } from '../legacy';
import { list, micro } from '../micro';
import { soap } from '../soap';
import { DAY, formatTime, MINUTE, startOfDay } from '../world/clock';
import { deviceUnder, equipment, type Equipment } from '../world/equipment';
import { measuresOf } from '../world/plant/measuresOf';
import { curveOf, latestOf, type Point } from '../world/readings';

const Id = z.union([z.string(), z.number()]);
const SoapPairs = z.object({ DEVIDLIST: z.array(z.object({ DEVID: Id, MEASURETAG: z.string() })) });
const MicroPairs = z.array(z.object({ key: Id, value: z.string() }));

/** The id goes back in the form in which it came. */
function current(device: Equipment | undefined, DEV_ID: string | number, MEASURETAG: string) {
  // No device or no reading gives an empty array, so the callers' `flatMap` simply leaves that
  // pair out of the reply.
  const point = device && latestOf(device, MEASURETAG);
  return point ? [{ DEV_ID, MEASURETAG, T: formatTime(point[0]), VALUE: point[1] }] : [];
}

/** Of another's device there is as little to be read as of one that does not exist. */
const deviceOf = ({ user, number }: Call) => deviceUnder(user.orgNo, number('devId'));

const LONGEST = 31 * DAY;

/** A curve that reaches the present ends with the newest value, so that a switching shows at once. */
function history(device: Equipment, tag: string, start: number, end: number): Point[] {
  // A longer span is cut at its end: of 60 days asked for, the first 31 are given.
  const until = Math.min(end, start + LONGEST);
  const points = curveOf(device, tag, start, until);
  // An end less than a minute ago still counts as the present, so a caller's slightly late clock
  // does not lose the newest value.
  const latest = until > Date.now() - MINUTE ? latestOf(device, tag) : undefined;
  // The newest value is added only when it is later than the last point and within the span: after
  // a curve that ends at 11:15, one of 11:20 is appended. An empty curve compares with Infinity
  // and so stays empty.
  return latest && latest[0] > (points.at(-1)?.[0] ?? Infinity) && latest[0] <= until ? [...points, latest] : points;
}

export default () => {
  soap.on('batchQueryMeasureJSON', ({ text }) => {
    let pairs;
    try {
      pairs = SoapPairs.parse(JSON.parse(text('devJsonStr'))).DEVIDLIST;
    } catch {
      // Broken JSON and JSON of the wrong shape both end here and are answered in the reply's own
      // error format.
      return JSON.stringify({ errorCode: 1, errorReason: '参数错误' });
    }
    const content = pairs.flatMap(({ DEVID, MEASURETAG }) => current(equipment().get(Number(DEVID)), DEVID, MEASURETAG));
    return JSON.stringify({ errorCode: 0, errorReason: '', content });
  });

  micro.post('spm-common-microservice-business/measure/current/list', ({ user, args }) => {
    // The list in the body is read back from the values of `args`. A failed parse has no `data`,
    // which leads to the refusal.
    const pairs = MicroPairs.safeParse(Object.values(args)).data ?? refuse('参数错误');
    return list(pairs.flatMap(({ key, value }) => current(deviceUnder(user.orgNo, Number(key)), key, value)));
  });

  legacy.on(BUSINESS, 'Resource_Handler', 'getMeasureConfig', call => {
    const device = deviceOf(call);
    if (!device) return [];
    return Object.entries(measuresOf(device)).map(([measureTag, { name, className }], at) => ({
      id: device.id * 100 + at,
      devId: device.id,
      measureTag,
      name,
      className,
    }));
  });

  legacy.on(BUSINESS, 'Resource_Handler', 'getMeasureHistory', call => {
    const device = deviceOf(call);
    // The curve runs from midnight to now, so the hour and minute are enough to tell its points
    // apart by time of day.
    const points = device ? curveOf(device, call.text('measureTag'), startOfDay(), Date.now()) : [];
    return points.map(([time, value]) => ({ time: formatTime(time, 'HH:mm'), value }));
  });

  legacy.on('measure_data', '', '', call => {
    const device = deviceOf(call);
    return device ? history(device, call.text('tag'), call.number('start'), call.number('end')) : [];
  });
};
