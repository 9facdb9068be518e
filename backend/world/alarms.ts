import { once, round } from 'es-toolkit';

import { DAY, HOUR, MINUTE, SECOND, startOfDay, thisSecond, timeOf, wallClock } from './clock';
import { demoTable } from './demoTable';
import { wayTo, type ClassName, type Equipment } from './equipment';
import { noise } from './noise';
import { orgsUnder } from './organisations';
import { eventsBetween, type PlantEvent } from './plant/events';
import { measuresOf } from './plant/measuresOf';
import { generates } from './plant/wiring';
import { readingOf } from './readings';

export const levelNames = ['一般', '轻微', '普通', '严重'] as const;
type Level = 0 | 1 | 2 | 3;

/** The business modules. No device of the demo belongs to the last. */
export const moduleNames = { BM001: '配电运维', BM006: '光伏运维', BM003: '能耗管理' } as const;

export const sortNames = { 1: '遥测越限', 2: '开关变位', 3: '通信中断', 4: '温度告警', 5: '保护动作' } as const;

/** `levelAt` names the classes of device at which it is more or less grave. */
const kinds: Record<PlantEvent['kind'], { type: keyof typeof sortNames; level: Level; levelAt?: Partial<Record<ClassName, Level>> }> = {
  overload: { type: 1, level: 1 },
  lowVoltage: { type: 1, level: 1 },
  leakage: { type: 1, level: 2 },
  breakerOpened: { type: 2, level: 3 },
  stoppedInverter: { type: 2, level: 2, levelAt: { EpowerSystem: 3 } },
  lostLink: { type: 3, level: 1, levelAt: { COMMTERM: 2 } },
  hotCable: { type: 4, level: 2, levelAt: { PowerTransformer: 3 } },
  earthFault: { type: 5, level: 3 },
};

export interface Alarm {
  id: number;
  device: Equipment;
  time: number;
  level: Level;
  appCode: keyof typeof moduleNames;
  type: number;
  typeName: string;
  tag: string;
  measureName: string;
  /** What has happened, without the value. */
  description: string;
  /** What the signal read at the time; empty where the device did not report. */
  value: () => string;
  isReturn: boolean;
  confirmedAt?: number;
}

const FIRST_ID = 5_100_001;

/** What an event does not tell by itself, by the event's id. Ids rise with the time. */
const filed = demoTable(() => new Map<string, Pick<Alarm, 'id' | 'level' | 'value'>>());
const confirmations = demoTable(() => new Map<number, number>());

/** A device that has no signal for its link shows the loss by its first curve, which breaks off. */
function signalOf({ device, tag }: PlantEvent) {
  const measures = measuresOf(device);
  const shown = tag in measures ? tag : (Object.keys(measures)[0] ?? tag);
  return { tag: shown, measureName: measures[shown]?.name ?? '', unit: measures[shown]?.unit ?? '' };
}

/** Those on duty have seen to most of what is older than a week, and to much of what still goes on. */
function wasConfirmed({ device, from, to }: PlantEvent) {
  const age = Date.now() - from;
  const share = age < 6 * HOUR ? 0 : age > 7 * DAY ? 0.88 : to === Infinity ? 0.4 : 0.1;
  return Math.abs(noise(device.id, Math.floor(from / MINUTE))) < share;
}

/** The dashboards have no count for the lowest level, so only what can never be current is filed there: a meter's bygone dropout. */
function levelOf(event: PlantEvent): Level {
  const { kind, device, to } = event;
  const isBygoneDropout = kind === 'lostLink' && device.className === 'COMMMETER' && to <= Date.now() && wasConfirmed(event);
  return isBygoneDropout ? 0 : (kinds[kind].levelAt?.[device.className] ?? kinds[kind].level);
}

function file(event: PlantEvent) {
  const { device, from } = event;
  const value = once(() => {
    const reading = readingOf(device, signalOf(event).tag, from);
    return reading === undefined ? '' : String(round(reading, 2));
  });
  const entry = { id: FIRST_ID + filed().size, level: levelOf(event), value };
  filed().set(event.id, entry);
  if (wasConfirmed(event)) confirmations().set(entry.id, from + 10 * MINUTE + Math.round(7200 * Math.abs(noise(entry.id, 0))) * SECOND);
  return entry;
}

function alarmOf(event: PlantEvent): Alarm {
  const { device, name, limit } = event;
  const { id, level, value } = filed().get(event.id) ?? file(event);
  const { type } = kinds[event.kind];
  const { tag, measureName, unit } = signalOf(event);
  return {
    id,
    device,
    time: event.from,
    level,
    appCode: wayTo(device.id).some(generates) ? 'BM006' : 'BM001',
    type,
    typeName: sortNames[type],
    tag,
    measureName,
    description: `${device.name} ${name}${limit === undefined ? '' : `（限值${limit}${unit}）`}`,
    value,
    isReturn: event.to <= Date.now(),
    confirmedAt: confirmations().get(id),
  };
}

const currentSince = () => startOfDay() - 30 * DAY;
const keptSince = () => Math.min(currentSince(), timeOf(wallClock().startOf('month').subtract(1, 'month')));

/** All alarms of an organisation and of those under it, back to the start of last month, newest first. */
export function alarmsUnder(orgNo: string): Alarm[] {
  const since = keptSince();
  const orgNos = new Set(orgsUnder(orgNo).map(org => org.orgNo));
  return eventsBetween(since)
    .filter(({ from }) => from >= since)
    .reverse()
    .map(alarmOf)
    .filter(({ device }) => orgNos.has(device.orgNo))
    .reverse();
}

/** Those of the last 30 days that still want attention: an alarm that has returned is held until it is confirmed. */
export function currentAlarmsUnder(orgNo: string): Alarm[] {
  const since = currentSince();
  return alarmsUnder(orgNo).filter(({ time, isReturn, confirmedAt }) => time >= since && !(isReturn && confirmedAt));
}

/** One that is confirmed already keeps its time. */
export function confirmAlarms(alarms: readonly Alarm[]): void {
  for (const { id, confirmedAt } of alarms) confirmations().set(id, confirmedAt ?? thisSecond());
}
