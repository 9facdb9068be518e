/*
 * Shows what a device's energy costs under a tariff that varies with the hour, and whether that
 * beats a flat price. One handler describes the tariff's day, one splits a month's energy by
 * tariff period and by time of day, and one goes through the months of a year. `slotKeys`,
 * `tariffPeriods` and the `byTariff` figures are matched by index, so their order must stay the
 * same.
 */
import { range, round, sum, sumBy } from 'es-toolkit';

import type { Call } from '../../answer';
import { entity, micro } from '../../micro';
import { behind, usageOf, usagesOf, type Usage } from '../../world/energy';
import { POWER } from '../../world/energyKinds';
import type { Equipment } from '../../world/equipment';
import type { Period } from '../../world/periods';
import { powerCurve, QUARTER } from '../../world/plant/power';
import { FLAT_PRICE, tariffPeriods } from '../../world/tariff';
import { analysisNames, askedSubject, CHARGE_CENTER } from './asked';

/** In the order of `tariffPeriods`. */
const slotKeys = ['jf', 'gf', 'ps', 'dg'];

/** The tariff's day from midnight on, in runs of quarter-hours. */
function priceModelOf(call: Call) {
  const { year } = askedSubject(call, analysisNames);
  const periodAt = (hour: number) => tariffPeriods.findIndex(({ hours }) => hours.includes(hour));
  // A run starts where the period differs from that of the hour before. Hour -1 belongs to no
  // period, so midnight starts one.
  const starts = range(24).filter(hour => periodAt(hour) !== periodAt(hour - 1));
  // A run lasts until the next start, or until 24 for the last: from 8 to 11 its count is 4 × 3 =
  // 12.
  const timeList = starts.map((hour, at) => {
    const { name, price } = tariffPeriods[periodAt(hour)]!;
    return { time: slotKeys[periodAt(hour)], name, price, count: 4 * ((starts[at + 1] ?? 24) - hour) };
  });
  return { uuid: `tariff-${year.label}`, beginTime2endTime: `${year.label}-01-01~${year.label}-12-31`, timeList };
}

/** The month's energy by the quarter-hour of the day in which it was drawn. */
function structureOf(device: Equipment, { from, to, slices: days }: Period): number[] {
  const powerAt = powerCurve(device, from, to);
  // The power in the middle of a quarter-hour stands for all of it, and a quarter of an hour at
  // 200 kW is 50 kWh. Negative power and quarters that have not begun count as 0.
  const energyFrom = (time: number) => (time < Date.now() ? Math.max(powerAt(time + QUARTER / 2).active, 0) / 4 : 0);
  // The same quarter is added up over all days of the month. A month without days gives an empty
  // list, not 96 zeros.
  return range(days.length ? 96 : 0).map(quarter =>
    round(
      sumBy(days, day => energyFrom(day.from + quarter * QUARTER)),
      2,
    ),
  );
}

const meanPriceOf = ({ total, cost }: Usage) => (total ? round(cost / total, 4) : null);

/**
 * Paying exactly the flat price still counts as reasonable, and so does a month without energy.
 */
const reportOn = ({ total, cost }: Usage) => (cost <= total * FLAT_PRICE ? '分时合理' : '分时不合理');

function monthOf(call: Call) {
  const { device, month } = askedSubject(call, analysisNames);
  const usage = usageOf(behind(device), POWER, month);
  // This must come before the shares below, which divide by the total.
  if (!usage.total) return {};
  // The slots are rounded once, and the summary and `epower_circle` both use these values.
  const slots = usage.byTariff.map(energy => round(energy, 2));
  return {
    power_structure: structureOf(device, month),
    summary: {
      // Of the rounded parts, so that what a screen shows adds up.
      l1_totalPower: sum(slots).toFixed(2),
      l2_avgElePrice: meanPriceOf(usage),
      l2_epowerCircle: tariffPeriods.map(({ name }, at) => `${name} ${round((100 * slots[at]!) / usage.total, 1)}%`).join('，'),
      l2_statsReport: reportOn(usage),
    },
    epower_circle: Object.fromEntries(slotKeys.map((key, at) => [`${key}timePower`, slots[at]])),
    isFs: true,
    isTimeToUse: '1',
  };
}

function yearOf(call: Call) {
  const { device, year } = askedSubject(call, analysisNames);
  const months = usagesOf(behind(device), POWER, year.slices).map((usage, at) => ({
    month: at + 1,
    timeSlotTotalPowerPrice: round(usage.cost, 2),
    totalPowerPrice: round(usage.total * FLAT_PRICE, 2),
    statsReport: reportOn(usage),
    avgElePrice: meanPriceOf(usage),
  }));
  return { epower_stats: months, isFs: true };
}

export default () => {
  micro.get(`${CHARGE_CENTER}/analysis/price/model/chart/list`, call => entity([priceModelOf(call)]));
  micro.get(`${CHARGE_CENTER}/analysis/statistic/chart/list`, call => entity(monthOf(call)));
  micro.get(`${CHARGE_CENTER}/analysis/statistic/reasonable/chart/list`, call => entity(yearOf(call)));
};
