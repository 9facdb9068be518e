/** @jest-environment node */
import { range, sumBy } from 'es-toolkit';

import { DAY, formatTime, timeOf } from './clock';
import { resetDemoData } from './demoTable';
import { behind, usageOf } from './energy';
import { POWER } from './energyKinds';
import { unitOfOrg } from './energyUnits';
import { periodAt, slicesOf } from './periods';
import { powerCurve, QUARTER } from './plant/power';
import { billingMonthAt, billsOf, daysOf, incomingBaysOf, loadRangesOf, loadsOfDay } from './supply';

// The clock is set before the tables are reset, so that demo data made anew in a test sees 11:20
// on 15 July 2026. The expected figures below depend on that moment.
beforeEach(() => {
  jest.useFakeTimers({ now: timeOf('2026-07-15 11:20:00') });
  resetDemoData();
});
afterEach(() => jest.useRealTimers());

// The first two rows stand on either side of a boundary: the last second of the 24th still belongs
// to the old month, and midnight opens the new one. The third reaches back over the turn of the
// year.
test.each([
  [25, '2026-07-24 23:59:59', '2026-06-25', '2026-07-25'],
  [25, '2026-07-25 00:00:00', '2026-07-25', '2026-08-25'],
  [25, '2026-01-03 08:00:00', '2025-12-25', '2026-01-25'],
  [1, '2026-02-28 08:00:00', '2026-02-01', '2026-03-01'],
])('billed from day %i, %s lies between %s and %s', (day, time, ...ends) => {
  expect(Object.values(billingMonthAt(day, timeOf(time))).map(end => formatTime(end, 'YYYY-MM-DD'))).toEqual(ends);
});

test("days add up to their month, months to their year, and the month is the factory's use with its losses", () => {
  const bays = incomingBaysOf('110002');
  const [month, year] = [periodAt('month'), periodAt('year')];
  const bill = billsOf(bays, month);
  // Days are rounded to hundredths one by one, so their sum may drift a little from the month's. A
  // precision of 0 lets it differ by less than 0.5.
  for (const field of ['energy', 'energyCharge', 'reactiveEnergy'] as const) {
    expect(sumBy(daysOf(bays, month.slices), day => day[field])).toBeCloseTo(bill[field], 0);
  }
  // Holds because the power factor is judged month by month even when a whole year is billed.
  expect(sumBy(year.slices, one => billsOf(bays, one).adjustment)).toBeCloseTo(billsOf(bays, year).adjustment, 1);
  expect(bill.energy).toBeCloseTo(usageOf(behind(...bays), POWER, month).total, 1);
  const lost = bill.energy / usageOf(unitOfOrg('110002')!, POWER, month).total - 1;
  expect(lost).toBeGreaterThan(0.01);
  expect(lost).toBeLessThan(0.04);
});

test("the loads of a customer with PV are those of its bay's curve, and none lies in the future", () => {
  const bays = incomingBaysOf('110003');
  const days = slicesOf({ from: timeOf('2026-07-12'), to: timeOf('2026-07-16') }, 'day');
  const [first] = days;
  const powerAt = powerCurve(bays[0]!, first!.from, first!.to);
  const loads = loadsOfDay(bays, first!.from).map(Number);
  for (const at of range(96)) expect(loads[at]).toBeCloseTo(powerAt(first!.from + at * QUARTER).active, 1);

  const max = Math.max(...loads);
  expect(loadRangesOf(bays, days)[0]).toMatchObject({ max, min: Math.min(...loads), maxTime: first!.from + loads.indexOf(max) * QUARTER });
  // Quarter 45 begins at 11:15 and is already counted at 11:20; quarter 46, from 11:30, is the
  // first without a load.
  expect(loadsOfDay(bays, timeOf('2026-07-15')).indexOf(null)).toBe(46);
  expect(loadRangesOf(bays, [{ from: timeOf('2026-07-16'), to: timeOf('2026-07-16') + DAY }])).toEqual([undefined]);
});
