/*
 * Supplies the unexpected starts and stops of machines, how they were handled, and what people
 * have noticed at them. One table, built from a fixed seed, holds the invented events, handlings
 * and findings of every enterprise unit. startStopEventsOf joins the invented events with stops
 * that it works out at each call from the openings of feeder breakers.
 */
import { range } from 'es-toolkit';

import { DAY, formatTime, HOUR, SECOND, startOfDay } from './clock';
import { demoTable } from './demoTable';
import { sourcesOf } from './energy';
import { POWER } from './energyKinds';
import { unitsUnder, type EnergyUnit, type Thing } from './energyUnits';
import { givenNames, surnames } from './names';
import { TOP_ORG } from './organisations';
import { openingsOf } from './plant/breakers';
import { seeded, type Chance } from './seeded';
import { demoFile } from './storage';

/** A machine has started or stopped when it should not. */
export interface StartStopEvent {
  /** The machine's id, "-" and the time. */
  readonly id: string;
  readonly machine: Thing;
  readonly content: string;
  readonly time: number;
}

export interface Handling {
  person: string;
  note: string;
  handleDate: string;
}

/** What somebody has noticed at a machine. */
export interface Finding {
  readonly uuid: string;
  readonly time: number;
  machine: Thing;
  finder: string;
  description: string;
  photos: { id: string; name: string; url: string }[];
}

const oddRuns: [content: string, note: string][] = [
  ['非生产时段启动，持续运行超过30分钟', '夜班赶工未报备，已补办加班用电申请。'],
  ['1小时内启停超过6次', '压力开关回差过小，已重新整定并观察一班。'],
  ['下班后未停机，持续空载运行', '已现场停机，并对当班人员重申停机检查要求。'],
];

const symptoms = [
  '运行时轴承处有异响，外壳温度偏高。',
  '电机接线盒有焦味，端子发黑。',
  '振动明显增大，地脚螺栓松动。',
  '控制柜指示灯不亮，偶尔无法启动。',
  '密封处渗油，地面已有油迹。',
];

const somebody = (chance: Chance) => chance.pick([...surnames]) + chance.pick(givenNames);
const producing = ({ machines }: EnergyUnit) => machines.filter(({ className }) => className === 'EF_SCYDSB');
/**
 * The id depends on machine and time alone, so a stop worked out anew at each call keeps its id,
 * and a handling stored under it is still found.
 */
const eventOf = (machine: Thing, content: string, time: number) => ({ id: `${machine.id}-${time}`, machine, content, time });

const table = demoTable(() => {
  // All draws come from this one sequence, so an added, removed or reordered draw changes
  // everything drawn after it.
  const chance = seeded(20260113);
  // Keyed by the unit object itself, not by its number: a copy with equal fields would find no
  // events.
  const events = new Map<EnergyUnit, StartStopEvent[]>();
  const handlings = new Map<string, Handling>();
  const findings: Finding[] = [];
  for (const unit of unitsUnder(TOP_ORG, 'EnterpriseUnit')) {
    const own = range(24).map(age => {
      const [content, note] = chance.pick(oddRuns);
      // One event every second day, from yesterday back to 47 days ago. 10,000 seconds are under 2
      // h 47 min, so the time stays between 21:00 and midnight.
      const time = startOfDay() - (age * 2 + 1) * DAY + 21 * HOUR + chance.between(0, 10_000) * SECOND;
      const event = eventOf(chance.pick(producing(unit)), content, time);
      // The three latest, of 1, 3 and 5 days ago, stay unhandled. Older ones were handled the day
      // after, so no date lies in the future.
      if (age > 2) handlings.set(event.id, { person: somebody(chance), note, handleDate: formatTime(time + DAY, 'YYYY-MM-DD') });
      return event;
    });
    events.set(unit, own);
    // Found between 08:00 and about 16:53, since 32,000 seconds are under 8.9 hours. The slice
    // keeps both photos from 0, only the second from 1, and none from 2.
    findings.push({
      uuid: `yc-${unit.orgNo}`,
      time: startOfDay() - chance.between(1, 60) * DAY + 8 * HOUR + chance.between(0, 32_000) * SECOND,
      machine: chance.pick(producing(unit)),
      finder: somebody(chance),
      description: chance.pick(symptoms),
      photos: ['switchgear.jpg', 'meter.jpg'].slice(chance.between(0, 2)).map(name => ({ id: demoFile(name), name, url: demoFile(name) })),
    });
  }
  return { events, handlings, findings: new Map(findings.map(finding => [finding.uuid, finding])) };
});

/** By the event's id. */
export const handlings = () => table().handlings;

export const findings = () => table().findings;

/** Newest first. A feeder that is switched off stops the first of its machines. */
export function startStopEventsOf(unit: EnergyUnit): StartStopEvent[] {
  const feederOf = (machine: Thing) => sourcesOf(machine, POWER)[0]?.device;
  // Only a machine whose predecessor hangs on another feeder gets the stops, so machines of one
  // feeder must stand together. With feeders A, A, B, the first and third machines get them.
  const stops = unit.machines.flatMap((machine, at) => {
    const [feeder, before] = [feederOf(machine), unit.machines[at - 1]];
    if (!feeder || (before && feederOf(before) === feeder)) return [];
    return openingsOf(feeder).map(({ from }) => eventOf(machine, `${feeder.name} 断路器分闸，设备意外停机`, from));
  });
  return [...(table().events.get(unit) ?? []), ...stops].sort((one, other) => other.time - one.time);
}
