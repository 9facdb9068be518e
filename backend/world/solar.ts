import { sum, sumBy } from 'es-toolkit';

import { FIRST_DAY, startOfDay } from './clock';
import { demoTable } from './demoTable';
import type { Equipment } from './equipment';
import type { Span } from './periods';
import { energyByHour } from './plant/power';
import { hoursAt, type Profile } from './plant/Profile';
import { PANEL_YIELD, plannedSun, sunProfileOf } from './plant/profiles';
import { supplyOf } from './plant/wiring';
import { subsidiesOf } from './solarStations';
import { chargesOf, splitByTariff } from './tariff';
import { cityOf } from './weather';

/** What the grid pays for a kWh, in 元. */
export const FEED_IN_PRICE = 0.391;

/** Energies in kWh, money in 元, nothing rounded. A ratio is absent where there is nothing to divide by, as before sunrise. */
export interface SolarYield {
  generated: number;
  selfUsed: number;
  /** In the order of `tariffPeriods`. */
  selfUsedByTariff: number[];
  fedIn: number;
  /** What flawless panels would have made of the sun that shone. */
  expected: number;
  /** What an average year's sun would have brought. */
  planned: number;
  /** Of full load: the energy over the capacity. */
  hours?: number;
  /** In percent, as the next two: the energy over what the rated power makes of the sun that shone. */
  efficiency?: number;
  completion?: number;
  selfUseRatio?: number;
  subsidyIncome: number;
  /** What the self-used energy would have cost. */
  selfUseIncome: number;
  feedInIncome: number;
  income: number;
}

/** A station's energies for each hour of the clock, counted from the hour of `from`. */
function hoursOf(station: Equipment, { from, to }: Span) {
  const { capacity = 0, orgNo, since = FIRST_DAY } = station;
  const generated = energyByHour(station, from, to);
  const under = (profile: Profile) => {
    const sums = new Float64Array(generated.length);
    const start = Math.max(from, since);
    if (start < to) profile.addEnergy(sums, Math.floor(hoursAt(from)), capacity, cityOf(orgNo), start, to);
    return sums;
  };
  const fedIn = energyByHour(supplyOf(station).at(-1) ?? station, from, to, { reverse: true });
  const subsidy = sum(Object.values(subsidiesOf(station)));
  return { generated, fedIn, expected: under(sunProfileOf(orgNo)), planned: under(plannedSun), subsidy };
}

const percent = (part: number, whole: number) => (whole > 0 ? (100 * part) / whole : undefined);

/** What stations yield together in each of some spans, which follow each other and meet at full hours. The future is empty. */
export function yieldsOf(stations: readonly Equipment[], spans: readonly Span[]): SolarYield[] {
  const whole = { from: Math.max(spans[0]?.from ?? Infinity, FIRST_DAY), to: Math.min(spans.at(-1)?.to ?? 0, Date.now()) };
  const firstHour = Math.floor(hoursAt(whole.from));
  const measured = stations.map(station => hoursOf(station, whole));

  return spans.map(({ from, to }) => {
    const selfUsedByHour = new Float64Array(24);
    let [generated, fedIn, expected, planned, subsidyIncome] = [0, 0, 0, 0, 0];
    for (const hours of measured) {
      const end = Math.min(Math.ceil(hoursAt(to)) - firstHour, hours.generated.length);
      for (let at = Math.max(Math.floor(hoursAt(from)) - firstHour, 0); at < end; at += 1) {
        const made = hours.generated[at]!;
        const sold = Math.min(hours.fedIn[at]!, made);
        generated += made;
        fedIn += sold;
        expected += hours.expected[at]!;
        planned += hours.planned[at]!;
        subsidyIncome += made * hours.subsidy;
        selfUsedByHour[(firstHour + at) % 24]! += made - sold;
      }
    }
    const capacity = sumBy([...stations], ({ capacity: own = 0, since = FIRST_DAY }) => (since < to ? own : 0));
    const selfUsedByTariff = splitByTariff(selfUsedByHour);
    const [selfUsed, selfUseIncome, feedInIncome] = [generated - fedIn, sum(chargesOf(selfUsedByTariff)), fedIn * FEED_IN_PRICE];
    return {
      generated,
      selfUsed,
      selfUsedByTariff,
      fedIn,
      expected,
      planned,
      hours: capacity ? generated / capacity : undefined,
      efficiency: percent(generated, expected / PANEL_YIELD),
      completion: percent(generated, planned),
      selfUseRatio: percent(selfUsed, generated),
      subsidyIncome,
      selfUseIncome,
      feedInIncome,
      income: subsidyIncome + selfUseIncome + feedInIncome,
    };
  });
}

export const yieldOf = (stations: readonly Equipment[], span: Span) => yieldsOf(stations, [span])[0]!;

/** Years of hours take their time, and what lies before today stays as it is. */
const bygone = demoTable(() => new Map<string, SolarYield>());

/** What a station has made and earned since its first day. */
export function lifetimeOf(station: Equipment) {
  const midnight = startOfDay();
  const key = `${station.id} ${midnight}`;
  const before = bygone().get(key) ?? yieldOf([station], { from: FIRST_DAY, to: midnight });
  bygone().set(key, before);
  const today = yieldOf([station], { from: midnight, to: Date.now() });
  return { generated: before.generated + today.generated, income: before.income + today.income };
}
