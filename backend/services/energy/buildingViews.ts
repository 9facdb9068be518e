import { orderBy } from 'es-toolkit';

import { lastReading, quotasOf, usageOf, usagesOf } from '../../world/energy';
import { POWER, type EnergyKind } from '../../world/energyKinds';
import type { Thing } from '../../world/energyUnits';
import { earlier, type Period, type Span } from '../../world/periods';
import { shown } from './asked';
import { totalsOf } from './figures';

// What the replies about buildings and about departments have in common.

/** What still runs is compared with the same part of other periods only. */
export function soFar(spans: readonly Span[]): Span[] {
  const now = lastReading();
  return spans.map(({ from, to }) => ({ from, to: Math.min(to, now) }));
}

/** Each part's electricity, in all and through the period. */
export function sharesOf(parts: readonly Thing[], period: Period) {
  const cats = period.slices.map(({ label }) => label);
  return (cats.length ? parts : []).map(part => ({
    floorname: part.name,
    totalvalue: shown(usageOf(part, POWER, period).total),
    cats,
    values: totalsOf(part, POWER, period.slices),
  }));
}

/** The largest user first: in all, or by area or head. */
export function rankingOf(parts: readonly Thing[], kind: EnergyKind, period: Period, per?: 'area' | 'heads') {
  const entries = (period.slices.length ? parts : []).map(part => {
    const value = usageOf(part, kind, period).total / (per ? part[per] : 1);
    // A day's use for each square metre is too small for two decimals.
    return { name: part.name, value: shown(value, per && value < 1 ? 4 : 2) };
  });
  return orderBy(entries, ['value'], ['desc']);
}

function totalsBefore(thing: Thing, kind: EnergyKind, spans: readonly Span[], grain: 'day' | 'month' | 'year', count = 1) {
  const before = spans.map(span => earlier(span, grain, count));
  return usagesOf(thing, kind, before).map(({ total }) => total);
}

export const percentOver = (value: number, base: number) => shown((value / base - 1) * 100, 1);

export function comparisonOf(thing: Thing, kind: EnergyKind, { slices }: Period) {
  const spans = soFar(slices);
  const [months, years] = [totalsBefore(thing, kind, spans, 'month'), totalsBefore(thing, kind, spans, 'year')];
  const change = (total: number, base: number) => (base ? `${percentOver(total, base)}%` : '--');
  return usagesOf(thing, kind, slices).map(({ total }, at) => ({
    name: slices[at]!.label,
    curtime: slices[at]!.label,
    curdata: shown(total),
    lastmdata: shown(months[at]!),
    lastydata: shown(years[at]!),
    hb: change(total, months[at]!),
    tb: change(total, years[at]!),
  }));
}

/** Use by area or head against its quota, and against the least of the same weekdays in the two years before. NaN where there is none. */
export function indicatorsOf(thing: Thing, kind: EnergyKind, { slices }: Period, per: 'area' | 'heads') {
  const spans = soFar(slices);
  const quotas = quotasOf(thing, kind, spans);
  const years = [52, 104].map(weeks => totalsBefore(thing, kind, spans, 'day', weeks * 7));
  return usagesOf(thing, kind, slices).map(({ total }, at) => ({
    time: slices[at]!.label,
    value: total / thing[per],
    quota: (quotas[at] || NaN) / thing[per],
    best: Math.min(...years.map(totals => totals[at] || Infinity)) / thing[per],
  }));
}
