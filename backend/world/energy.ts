import { range, sum } from 'es-toolkit';

import { HOUR, hourOfDay, MINUTE, startOfDay } from './clock';
import { POWER, type EnergyKind } from './energyKinds';
import { equipment, type Equipment } from './equipment';
import { earlier, sliceAt, type Span } from './periods';
import { energyByHour } from './plant/power';
import { chargesOf, splitByTariff } from './tariff';

declare module './equipment' {
  interface Equipment {
    /** It is a meter of this kind of water or gas, and its `load` and `capacity` make that kind's curve. */
    readonly counts?: EnergyKind;
    /** The meter is read once a night, so it knows nothing of today. */
    readonly isReadNightly?: boolean;
  }
}

/** A fixed share of all that passes a bay, or a meter of water or gas. */
export interface Draw {
  readonly source: number;
  readonly share: number;
}

/** Whatever uses energy: a unit, a machine, a floor, a department. */
export interface Consumer {
  readonly draws: readonly Draw[];
}

/** Amounts are in the kind's unit, money in 元; the lists go 尖, 峰, 平, 谷. Nothing is rounded. */
export interface Usage {
  total: number;
  byTariff: number[];
  cost: number;
  costs: number[];
}

/** All that passes these bays, transformers or meters, as one consumer. */
export const behind = (...devices: Equipment[]): Consumer => ({ draws: devices.map(({ id }) => ({ source: id, share: 1 })) });

/** The devices that give a consumer this kind; none if it uses none. */
export const sourcesOf = ({ draws }: Consumer, kind: EnergyKind) =>
  draws.flatMap(({ source, share }) => {
    const device = equipment().get(source);
    return device && (device.counts ?? POWER) === kind ? [{ device, share }] : [];
  });

const READING_STEP = 15 * MINUTE;

/**
 * Meters are read at every quarter of an hour, so screens that are opened one after another name the same amounts.
 * Before a day's first reading they count as they run: today is never empty.
 */
export function lastReading() {
  const now = Date.now();
  return now - startOfDay(now) < READING_STEP ? now : now - (now % READING_STEP);
}

const amountsByHour = (device: Equipment, from: number, to: number) =>
  energyByHour(device, from, device.isReadNightly ? Math.min(to, startOfDay()) : to);

/** One pass over the hours of all spans, since a call of the simulation costs more than its length does. */
function hoursOver(spans: readonly Span[]) {
  const [from, to] = [Math.min(...spans.map(span => span.from)), Math.max(...spans.map(span => span.to))];
  const origin = sliceAt('hour', from).from;
  const placesOf = (span: Span) => [Math.floor((span.from - origin) / HOUR), Math.ceil((span.to - origin) / HOUR)] as const;
  return { from, to, origin, placesOf };
}

function measure(device: Equipment, spans: readonly Span[]): number[][] {
  const { from, to, origin, placesOf } = hoursOver(spans);
  const hours = amountsByHour(device, from, Math.min(to, lastReading()));
  const firstHour = hourOfDay(origin);
  return spans.map(span => {
    const byHourOfDay = new Float64Array(24);
    const [start, end] = placesOf(span);
    for (let at = start; at < Math.min(end, hours.length); at += 1) byHourOfDay[(firstHour + at) % 24]! += hours[at]!;
    return splitByTariff(byHourOfDay);
  });
}

/** The floors of a building draw on the same twenty bays. Spans are made for one request, so what was measured for them ends with it. */
const measured = new WeakMap<object, Map<Equipment, number[][]>>();

function usagesFor(key: object, consumer: Consumer, kind: EnergyKind, spans: readonly Span[]): Usage[] {
  if (!spans.length) return [];
  const known = measured.get(key) ?? new Map<Equipment, number[][]>();
  measured.set(key, known);
  const sources = sourcesOf(consumer, kind).map(({ device, share }) => {
    if (!known.has(device)) known.set(device, measure(device, spans));
    return { amounts: known.get(device)!, share };
  });
  return spans.map((_, at) => {
    const byTariff = range(4).map(period => sum(sources.map(({ amounts, share }) => amounts[at]![period]! * share)));
    const { price } = kind;
    const costs = price === undefined ? chargesOf(byTariff) : byTariff.map(amount => amount * price);
    return { total: sum(byTariff), byTariff, cost: sum(costs), costs };
  });
}

/** What a consumer used of one kind between two times, up to `lastReading`. Asking for many consumers is cheap with the same `span` object. */
export const usageOf = (consumer: Consumer, kind: EnergyKind, span: Span): Usage => usagesFor(span, consumer, kind, [span])[0]!;

/** The same for each of several spans, which begin and end at full hours; only the latest may end within one. */
export const usagesOf = (consumer: Consumer, kind: EnergyKind, spans: readonly Span[]) => usagesFor(spans, consumer, kind, spans);

/** The highest, lowest and mean load in kW of each span, from the means of its hours. */
export function loadsOf(consumer: Consumer, spans: readonly Span[]) {
  if (!spans.length) return [];
  const { from, to, origin, placesOf } = hoursOver(spans);
  const passed = (Math.min(to, Date.now()) - origin) / HOUR;
  const energies = new Float64Array(Math.max(Math.ceil(passed), 0));
  for (const { device, share } of sourcesOf(consumer, POWER)) {
    amountsByHour(device, from, to).forEach((energy, at) => (energies[at]! += energy * share));
  }
  return spans.map(span => {
    const [start, end] = placesOf(span);
    const hours = [...energies.subarray(start, end)];
    if (!hours.length) return { max: 0, min: 0, mean: 0 };
    const loads = hours.map((energy, at) => energy / Math.min(passed - start - at, 1));
    return { max: Math.max(...loads), min: Math.min(...loads), mean: sum(hours) / (Math.min(end, passed) - start) };
  });
}

const QUOTA_MARGIN = 1.02;

/** What a consumer may use in each span: a little more than on the same weekdays of the year before, and 0 in the demo's first year. */
export function quotasOf(consumer: Consumer, kind: EnergyKind, spans: readonly Span[]): number[] {
  const yearBefore = spans.map(span => earlier(span, 'day', 364));
  return usagesOf(consumer, kind, yearBefore).map(({ total }) => total * QUOTA_MARGIN);
}
