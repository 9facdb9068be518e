import { sumBy } from 'es-toolkit';

import { DAY, FIRST_DAY, startOfDay } from '../../world/clock';
import { demoTable } from '../../world/demoTable';
import type { Equipment } from '../../world/equipment';
import { sliceAt, type Span } from '../../world/periods';
import { energyBetween } from '../../world/plant/power';
import { latestOf } from '../../world/readings';
import { asFarAsRead, incomingBaysOf, loadRangesOf } from '../../world/supply';
import { capacityOf } from '../../world/tariff';
import { shown } from '../energy/asked';

const energyOf = (bays: Equipment[], { from, to }: Span) => sumBy(bays, bay => energyBetween(bay, from, to));

function figuresBefore(today: number, bays: Equipment[]) {
  const monthSoFar = { from: sliceAt('month', today).from, to: today };
  const lastMonth = sliceAt('month', monthSoFar.from - 1);
  const [lastLoads, loadsSoFar] = loadRangesOf(bays, [lastMonth, monthSoFar]);
  return {
    total: energyOf(bays, { from: FIRST_DAY, to: today }),
    lastMonth: { energy: energyOf(bays, lastMonth), max: lastLoads?.max },
    month: { energy: energyOf(bays, monthSoFar), max: loadsSoFar?.max },
  };
}

const kept = demoTable(() => new Map<string, ReturnType<typeof figuresBefore>>());

/** Those of many customers take long to add up, and are kept for the day. */
function bygoneOf(orgNo: string, today: number, bays: Equipment[]) {
  const key = `${orgNo} ${today}`;
  const figures = kept().get(key) ?? figuresBefore(today, bays);
  if (bays.length > 1) kept().set(key, figures);
  return figures;
}

/** The energies and loads on a unit's home, by calendar months. */
export function electricityOf(orgNo: string) {
  const bays = incomingBaysOf(orgNo);
  const today = { from: startOfDay(), to: startOfDay() + DAY };
  const { total, lastMonth, month } = bygoneOf(orgNo, today.from, bays);
  const energy = energyOf(bays, asFarAsRead(today));
  const highest = loadRangesOf(bays, [today])[0]?.max;
  const load = sumBy(bays, bay => latestOf(bay, 'GEN_Pt')?.[1] ?? 0);
  const capacity = sumBy(bays, capacityOf);
  return {
    yxrl: capacity,
    totalele2: shown(total + energy),
    curmonthele2: shown(month.energy + energy),
    lastmonthele2: shown(lastMonth.energy),
    curfh: shown(load),
    lastmonthmaxfh: lastMonth.max,
    curmonthmaxfh: shown(Math.max(month.max ?? -Infinity, highest ?? -Infinity)),
    curfhl: shown((100 * load) / capacity),
  };
}
