// What customers take from the grid, as their incoming bays count it.
import { range, round, sum, sumBy } from 'es-toolkit';

import { DAY, FIRST_DAY, timeOf, wallClock } from './clock';
import { codesOf } from './codes';
import { behind, lastReading, usagesOf } from './energy';
import { POWER } from './energyKinds';
import { equipmentOf, type Equipment } from './equipment';
import type { Slice, Span } from './periods';
import { energyByHour, powerByQuarter, QUARTER } from './plant/power';
import { billOf, tariffPeriods } from './tariff';

/** Of a customer, or of all customers under an organisation. */
export const incomingBaysOf = (orgNo: string) => equipmentOf(orgNo, 'Bay').filter(({ root }) => root);

/** The day of the month on which a customer's bills begin. */
export const settleDayOf = (orgNo: string) => Number(codesOf('SETTLE_DAY').find(({ value }) => value === orgNo)?.name ?? 1);

const monthsLater = (time: number, count: number) => timeOf(wallClock(time).add(count, 'month'));

/** The billing month (抄表月) in which a time lies. */
export function billingMonthAt(settleDay: number, time = Date.now()): Span {
  const start = timeOf(wallClock(time).startOf('month').date(settleDay));
  const from = start <= time ? start : monthsLater(start, -1);
  return { from, to: monthsLater(from, 1) };
}

/** A span in whole months from its own start, and what is left. */
export function monthsFrom({ from, to }: Span): Span[] {
  const months = [];
  for (let at = 0; monthsLater(from, at) < to; at += 1) {
    months.push({ from: monthsLater(from, at), to: Math.min(monthsLater(from, at + 1), to) });
  }
  return months;
}

/** Without what is older than the demo, or newer than the meters' last reading. */
export const asFarAsRead = ({ from, to }: Span): Span => ({ from: Math.max(from, FIRST_DAY), to: Math.min(to, lastReading()) });

const cents = (value: number) => round(value, 2) + 0;

/** Each sum is that of its rounded parts, so that what a screen shows adds up. */
function itemised(byTariff: number[], charges: number[]) {
  const [energies, costs] = [byTariff.map(cents), charges.map(cents)];
  return { byTariff: energies, charges: costs, energy: cents(sum(energies)), energyCharge: cents(sum(costs)) };
}

/** The bills of a span together. The grid judges the power factor of each bay and month by itself. */
export function billsOf(bays: readonly Equipment[], span: Span) {
  const months = monthsFrom(span).map(asFarAsRead);
  const bills = months.filter(({ from, to }) => from < to).flatMap(month => bays.map(bay => billOf(bay, month)));
  const byPeriod = (field: 'byTariff' | 'charges') => range(tariffPeriods.length).map(at => sumBy(bills, bill => bill[field][at]!));
  const total = (field: 'reactiveEnergy' | 'basicCharge' | 'adjustment') => cents(sumBy(bills, bill => bill[field]));
  return {
    ...itemised(byPeriod('byTariff'), byPeriod('charges')),
    reactiveEnergy: total('reactiveEnergy'),
    basicCharge: total('basicCharge'),
    adjustment: total('adjustment'),
  };
}

/** Energy and energy charge of days that follow one another, in one pass over their hours. */
export function daysOf(bays: readonly Equipment[], days: readonly Slice[]) {
  const reactive = days.length ? bays.map(bay => energyByHour(bay, days[0]!.from, asFarAsRead(days.at(-1)!).to, { reactive: true })) : [];
  return usagesOf(behind(...bays), POWER, days).map(({ byTariff, costs }, at) => ({
    date: days[at]!.label,
    ...itemised(byTariff, costs),
    reactiveEnergy: cents(sumBy(reactive, hours => sum([...hours.subarray(at * 24, (at + 1) * 24)]))),
  }));
}

/** In kW, at each quarter of an hour of a day; `null` where nothing is known. */
export function loadsOfDay(bays: readonly Equipment[], from: number) {
  const loads = from < FIRST_DAY ? [] : powerByQuarter(bays, from, from + DAY);
  return range(DAY / QUARTER).map(at => (at < loads.length ? cents(loads[at]!) : null));
}

/** The highest, lowest and mean of those loads in each of the spans, which follow one another; nothing for a span without any. */
export function loadRangesOf(bays: readonly Equipment[], spans: readonly Span[]) {
  if (!spans.length) return [];
  const origin = Math.max(spans[0]!.from, FIRST_DAY);
  const loads = powerByQuarter(bays, origin, spans.at(-1)!.to);
  const placeOf = (time: number) => Math.max((time - origin) / QUARTER, 0);
  return spans.map(({ from, to }) => {
    const own = [...loads.subarray(placeOf(from), placeOf(to))];
    if (!own.length) return undefined;
    const [max, min] = [own.reduce((one, other) => Math.max(one, other)), own.reduce((one, other) => Math.min(one, other))];
    const timeAt = (load: number) => Math.max(from, origin) + own.indexOf(load) * QUARTER;
    return { max: cents(max), min: cents(min), avg: cents(sum(own) / own.length), maxTime: timeAt(max), minTime: timeAt(min) };
  });
}
