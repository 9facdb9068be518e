import { round, sum, sumBy } from 'es-toolkit';

import { FIRST_DAY, HOUR, timeOf, wallClock } from './clock';
import { fedFrom, type Equipment } from './equipment';
import type { Span } from './periods';
import { energyBetween, energyByHour, energyByHourOfDay } from './plant/power';

/** In the order in which every service lists them. Prices are in 元 a kWh, hours those of China's clock. */
export const tariffPeriods = [
  { name: '尖', price: 1.3256, hours: [14, 20] },
  { name: '峰', price: 1.1047, hours: [8, 9, 10, 17, 18, 19, 21] },
  { name: '平', price: 0.6425, hours: [11, 12, 13, 15, 16, 22, 23] },
  { name: '谷', price: 0.2689, hours: [0, 1, 2, 3, 4, 5, 6, 7] },
];

/** In 元 for a kVA and a month. */
export const CAPACITY_PRICE = 30;

/** In 元 for a kW of the month's highest load: the other way to pay the basic charge. */
export const DEMAND_PRICE = 48;

/** In 元 a kWh, for who does not pay by the time of day. */
export const FLAT_PRICE = 0.78;

/** The power factor that neither earns a credit nor costs a surcharge. */
export const STANDARD_POWER_FACTOR = 0.9;

/** Turns 24 sums by the hour of the day into four by the tariff period. */
export const splitByTariff = (byHourOfDay: ArrayLike<number>) =>
  tariffPeriods.map(({ hours }) => sumBy(hours, hour => byHourOfDay[hour] ?? 0));

/** What the energy of each tariff period costs. */
export const chargesOf = (byTariff: readonly number[]) => tariffPeriods.map(({ price }, at) => price * (byTariff[at] ?? 0));

/** The part of the energy and basic charges that is added: below 0 for a credit. It goes by whole hundredths of the power factor. */
export function adjustmentRate(powerFactor: number): number {
  const short = Math.round(STANDARD_POWER_FACTOR * 100) - Math.round(powerFactor * 100);
  if (short <= 0) return Math.max(short, -5) * 0.0015;
  // Steeper below 0.70, and again below 0.65.
  return short * 0.005 + Math.max(short - 20, 0) * 0.005 + Math.max(short - 25, 0) * 0.01;
}

/** Months between two times, each counted by the part of it that lies between them and has passed. */
function monthsIn({ from, to }: Span): number {
  const [start, end] = [Math.max(from, FIRST_DAY), Math.min(to, Date.now())];
  let months = 0;
  for (let month = wallClock(start).startOf('month'); start < end && timeOf(month) < end; month = month.add(1, 'month')) {
    const [first, last] = [timeOf(month), timeOf(month.add(1, 'month'))];
    months += (Math.min(end, last) - Math.max(start, first)) / (last - first);
  }
  return months;
}

const factorOf = (energy: number, reactiveEnergy: number) => (energy ? energy / Math.hypot(energy, reactiveEnergy) : STANDARD_POWER_FACTOR);

/** Of all that some bays drew together, in the whole hundredths by which the grid judges it. */
export function powerFactorOf(bays: readonly Equipment[], { from, to }: Span): number {
  const drawn = (reactive: boolean) => sumBy(bays, bay => energyBetween(bay, from, to, { reactive }));
  return round(factorOf(drawn(false), drawn(true)), 2);
}

/** In kVA: a transformer's own, or that of the transformers which a bay feeds. */
export const capacityOf = (device: Equipment) =>
  sumBy([device, ...fedFrom(device.id)], ({ className, capacity = 0 }) => (className === 'PowerTransformer' ? capacity : 0));

function billFor(incoming: Equipment, span: Span, byHourOfDay: ArrayLike<number>, reactiveEnergy: number) {
  const byTariff = splitByTariff(byHourOfDay);
  const energy = sum(byTariff);
  const powerFactor = factorOf(energy, reactiveEnergy);
  const capacity = capacityOf(incoming);
  const charges = chargesOf(byTariff);
  const energyCharge = sum(charges);
  const basicCharge = capacity * CAPACITY_PRICE * monthsIn(span);
  const adjustment = (energyCharge + basicCharge) * adjustmentRate(powerFactor);
  const total = energyCharge + basicCharge + adjustment;
  return { energy, byTariff, reactiveEnergy, powerFactor, capacity, charges, energyCharge, basicCharge, adjustment, total };
}

export type Bill = ReturnType<typeof billFor>;

/** What the grid charges for all that came in through a bay or transformer: energies in kWh, money in 元, capacity in kVA. */
export const billOf = (incoming: Equipment, span: Span): Bill =>
  billFor(incoming, span, energyByHourOfDay(incoming, span.from, span.to), energyBetween(incoming, span.from, span.to, { reactive: true }));

/** The same for each of some months, in rising order. The simulation is asked once for all, which costs little more than for one. */
export function monthlyBillsOf(incoming: Equipment, months: readonly Span[]): Bill[] {
  const [origin, end] = [months[0]?.from ?? 0, months.at(-1)?.to ?? 0];
  const [active, reactive] = [energyByHour(incoming, origin, end), energyByHour(incoming, origin, end, { reactive: true })];
  return months.map(month => {
    const byHourOfDay = new Float64Array(24);
    const [first, last] = [(month.from - origin) / HOUR, Math.min((month.to - origin) / HOUR, active.length)];
    let reactiveEnergy = 0;
    for (let at = first; at < last; at += 1) {
      byHourOfDay[at % 24]! += active[at]!;
      reactiveEnergy += reactive[at]!;
    }
    return billFor(incoming, month, byHourOfDay, reactiveEnergy);
  });
}
