/*
 * Compares two ways to pay the basic charge, by capacity or by the highest load. One handler
 * collects the daily peaks of a month and the hours they fall into; the other prices both ways for
 * the months of a year and sets the way the account is billed against the cheaper one. Loads and
 * usages are read for the same slices, so they are matched by index.
 */
import { countBy, orderBy, round, sumBy } from 'es-toolkit';

import type { Call } from '../../answer';
import { entity, micro } from '../../micro';
import { formatTime, HOUR } from '../../world/clock';
import { behind, usagesOf } from '../../world/energy';
import { POWER } from '../../world/energyKinds';
import { sliceAt } from '../../world/periods';
import { loadRangesOf } from '../../world/supply';
import { CAPACITY_PRICE, capacityOf, DEMAND_PRICE } from '../../world/tariff';
import { askedSubject, billNames, CHARGE_CENTER } from './asked';

const chargeTypes = { capacity: '01', demand: '03' };

/** From so many kWh for each kVA in a month, a tenth of the demand charge is waived. */
const DISCOUNT_FROM = 260;

/** The highest load of each day, and how often it fell into each hour. */
function demandOf(call: Call) {
  const { device, month } = askedSubject(call, billNames);
  // Days without a load are dropped here, while `at` still points to the right slice for the
  // label.
  const peaks = loadRangesOf([device], month.slices).flatMap((loads, at) =>
    loads ? { date: month.slices[at]!.label, time: loads.maxTime, hour: sliceAt('hour', loads.maxTime), need: loads.max } : [],
  );
  // A peak at 14:20 belongs to the hour that starts at 14:00, so its key ends in 15:00.
  const days = countBy(peaks, ({ hour }) => `${hour.label}-${formatTime(hour.from + HOUR, 'HH:mm')}`);
  const ranked = orderBy(Object.entries(days), [([, count]) => count], ['desc']);
  const capacity = capacityOf(device);
  // Above this load the capacity is the cheaper way.
  const threshold = (capacity * CAPACITY_PRICE) / DEMAND_PRICE;
  // Shares are of the days that have a peak: 12 out of 30 give 40%. Without peaks `ranked` is
  // empty, so nothing is divided by zero.
  return {
    analysis: ranked
      .slice(0, 2)
      .map(([time]) => time)
      .join('、'),
    need: peaks.length ? [{ tjmonth: month.label, capacity: String(capacity), maxvalue: String(threshold) }] : [],
    maxneedofday: { yaxis: peaks.map(({ date, time, need }) => ({ date, time: formatTime(time, 'HH:mm'), need })) },
    maxneedtime: {
      name: '最大需量发生时间',
      yaxis: ranked.map(([time, count]) => ({ time, value: `${round((100 * count) / peaks.length, 1)}%` })),
    },
  };
}

/** Both ways to pay, for each month of the year. The verdict is on the month that was asked for. */
function chargesOf(call: Call) {
  const { account, device, month, year } = askedSubject(call, billNames);
  const capacity = capacityOf(device);
  const loads = loadRangesOf([device], year.slices);
  const months = usagesOf(behind(device), POWER, year.slices).map(({ total }, at) => {
    // A capacity of 0 stays 0 here instead of dividing by it. With a capacity of 1000, a total of
    // 260000 gives exactly 260, which already earns the discount.
    const perKva = capacity && total / capacity;
    const fees = {
      capacity: capacity * CAPACITY_PRICE,
      demand: (loads[at]?.max ?? 0) * DEMAND_PRICE * (perKva >= DISCOUNT_FROM ? 0.9 : 1),
    };
    // When both cost the same, capacity counts as the better way.
    const best: keyof typeof fees = fees.demand < fees.capacity ? 'demand' : 'capacity';
    // The excess can't be negative, as `best` is the lower of the two fees. Billed at 38000 with
    // 34200 as the best, it is 3800; a difference that rounds to 0 passes as reasonable.
    return { label: year.slices[at]!.label, perKva, fees, best, excess: round(fees[account.billedBy] - fees[best], 2) };
  });
  const verdictOn = (excess: number) => (excess ? '不合理' : '合理');
  // A month outside the year's slices isn't found, and `analysis` is then left undefined.
  const asked = months.find(({ label }) => label === month.label);
  return {
    analysis: asked && { countmonth: 1, months: `${asked.label}容量选择${verdictOn(asked.excess)}`, total_months: asked.excess },
    feemonthly: {
      feelist: months.map(({ label, fees, best, excess }) => ({
        month: label,
        capacityfee: fees.capacity.toFixed(2),
        maxneedfee: fees.demand.toFixed(2),
        rational: verdictOn(excess),
        chargetype: chargeTypes[account.billedBy],
        besttype: chargeTypes[best],
      })),
      total: sumBy(months, ({ fees }) => fees[account.billedBy]).toFixed(2),
    },
    perkvaepower: { name: '每千伏安用电量', xaxis: months.map(({ label }) => label), yaxis: months.map(({ perKva }) => round(perKva, 2)) },
  };
}

export default () => {
  micro.post(`${CHARGE_CENTER}/yhyd/chargebasic/need/get`, call => entity(demandOf(call)));
  micro.post(`${CHARGE_CENTER}/yhyd/chargebasic/fee/get`, call => entity(chargesOf(call)));
};
