import { maxBy, minBy, range, round, union } from 'es-toolkit';
import { z } from 'zod';

import { refuse, type Call } from '../answer';
import { entity, micro } from '../micro';
import { DAY, formatTime, MINUTE, SECOND, timeOf } from '../world/clock';
import { deviceUnder } from '../world/equipment';
import { eventsBetween } from '../world/plant/events';
import { curveOf, readingOf } from '../world/readings';

const LONGEST = 31 * DAY;
const MOST_POINTS = 20_000;

const USUAL_STEP = 5 * MINUTE;
/** Each divides an hour, so that points fall on round times. */
const FINE_STEPS = [5, 10, 15, 30, 60, 120].map(seconds => seconds * SECOND);

const Time = z.string().transform(timeOf).pipe(z.number());
/** A bare date means the whole day. */
const End = z
  .string()
  .transform(text => (text.includes(':') ? text : `${text} 23:59:59`))
  .pipe(Time);

/** A point at the finest step that fits into a reply, and at each of the device's events, so that an alarm's value is on its curve. */
const history = (finerSteps: number[]) => (call: Call) => {
  const device = deviceUnder(call.user.orgNo, call.number('id')) ?? refuse('设备不存在或无权查看');
  const { measuretag: tag, dateStrstart: from, dateStrend } = call.read({ measuretag: z.string(), dateStrstart: Time, dateStrend: End });
  const to = Math.min(dateStrend, from + LONGEST, Date.now());

  const events = eventsBetween(from, to).filter(event => event.device.id === device.id && event.from >= from);
  const step = finerSteps.find(finer => (to - from) / finer + 1 + events.length <= MOST_POINTS) ?? USUAL_STEP;

  const values = new Map<number, number | undefined>(curveOf(device, tag, from, to, step));
  for (const event of events) values.set(event.from, readingOf(device, tag, event.from));
  // A step at which the device did not report stays as a gap.
  const times = union(range(Math.ceil(from / step) * step, to + 1, step), [...values.keys()]).sort((one, other) => one - other);
  const data = times.map(time => {
    const value = values.get(time);
    return { time: formatTime(time), value: value === undefined ? undefined : String(round(value, 2)) };
  });

  const reported = data.filter(({ value }) => value);
  const [highest, lowest] = [maxBy, minBy].map(extreme => extreme(reported, ({ value }) => Number(value))?.value);
  return entity({ data, max: highest, mmax: highest, min: lowest, mmin: lowest });
};

export default () => {
  micro.post('tqfcommon-microservice-business/common/queryHisMeasureData2', history([]));
  micro.post('externormal-microservice-business/common/queryRealTimeHisMeasureData', history(FINE_STEPS));
};
