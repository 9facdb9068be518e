import { groupBy, range, round, union } from 'es-toolkit';

import { DAY, MINUTE, startOfDay } from './clock';
import { demoTable } from './demoTable';
import { deviceUnder, type Equipment } from './equipment';
import { episodeKinds } from './plant/episodes';
import { eventsBetween, type PlantEvent } from './plant/events';
import { readingOf } from './readings';

export interface Rule {
  type: string;
  typeName: string;
  ruleName: string;
  description: string;
  suggestion: string;
  /** What it watches and where it draws the line, if not as the event itself does. */
  tag?: string;
  limit?: number;
  /** It fires below its limit, not above. */
  isFloor?: boolean;
}

const { lowVoltage, hotCable, leakage } = episodeKinds;

/** One for each type of hidden danger, by the kind of event that makes it fire. */
export const rules: Partial<Record<PlantEvent['kind'], Rule>> = {
  overload: {
    type: '01',
    typeName: '回路过载',
    ruleName: '有功功率超过额定容量',
    description: '回路负荷超过额定容量，线缆与开关发热加剧',
    suggestion: '核对回路所带设备，错峰运行或转移部分负荷，必要时增容',
  },
  hotCable: {
    type: '02',
    typeName: '温度过高',
    ruleName: `温度超过${hotCable.limit}℃`,
    description: '电缆或接头温度过高，绝缘老化加快',
    suggestion: '红外测温复核，停电紧固接头，检查通风散热',
  },
  lowVoltage: {
    type: '03',
    typeName: '电压偏低',
    ruleName: `相电压低于${lowVoltage.limit}V`,
    description: '低压母线电压越下限，电机易过流跳闸',
    suggestion: '检查无功补偿装置，调整变压器分接开关档位',
    isFloor: true,
  },
  leakage: {
    type: '04',
    typeName: '线路漏电',
    ruleName: `漏电电流超过${leakage.limit}mA`,
    description: '剩余电流越限，有触电和电气火灾风险',
    suggestion: '分段测量绝缘电阻，排查破损或受潮的线路',
  },
  earthFault: {
    type: '05',
    typeName: '单相接地',
    ruleName: '接地电流超过5A',
    description: '10kV线路出现接地电流，可能发展为相间短路',
    suggestion: '巡查进线电缆及终端头，安排绝缘耐压试验',
    tag: 'R1_Ia',
    limit: 5,
  },
};

/** One rule that has fired on one device. */
export interface HiddenDanger {
  device: Equipment;
  rule: Rule;
  /** Newest first, and never none. */
  events: PlantEvent[];
}

const handlings = demoTable(() => new Map<string, { at: number; quietUntil?: number }>());

const keyOf = ({ device, kind }: PlantEvent) => `${device.id} ${kind}`;

/** A handling settles what has fired so far. One for some days keeps all quiet meanwhile, and settles nothing. */
function isOpen(event: PlantEvent) {
  const handling = handlings().get(keyOf(event));
  return !handling || (handling.quietUntil ? Date.now() >= handling.quietUntil : event.from > handling.at);
}

/** Those of the last 30 days that nobody has handled, of an organisation and all under it; the one that fired last comes first. */
export function hiddenDangersUnder(orgNo: string): HiddenDanger[] {
  const since = startOfDay() - 30 * DAY;
  const fired = eventsBetween(since).filter(event => event.from >= since && isOpen(event));
  return Object.values(groupBy(fired, keyOf)).flatMap(events => {
    const { device, kind } = events[0]!;
    const rule = rules[kind];
    return rule && deviceUnder(orgNo, device.id) ? [{ device, rule, events }] : [];
  });
}

export function handleHiddenDanger({ events }: HiddenDanger, quietDays?: number): void {
  const at = Date.now();
  handlings().set(keyOf(events[0]!), { at, quietUntil: quietDays ? at + quietDays * DAY : undefined });
}

const STEP = 15 * MINUTE;

/** Nothing was wrong a year ago, and the season and the weekday were the same. */
const USUAL_DAY_AGO = 52 * 7 * DAY;

/** The day on which a rule fired, with a point at that very time. A value is null where the device did not report. */
export function curveAround(event: PlantEvent, { tag = event.tag, limit = event.limit ?? 0, isFloor }: Rule) {
  const day = startOfDay(event.from);
  const times = union(range(day, Math.min(day + DAY, Date.now()), STEP), [event.from]).sort((one, other) => one - other);
  const valueAt = (time: number) => {
    const reading = readingOf(event.device, tag, time);
    return reading === undefined ? null : round(reading, 2);
  };
  const points = times.map(time => {
    const value = valueAt(time);
    return { time, value, usual: valueAt(time - USUAL_DAY_AGO), isBeyond: value !== null && (isFloor ? value < limit : value > limit) };
  });
  return { tag, limit, points };
}
