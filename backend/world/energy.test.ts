/** @jest-environment node */
import { sum, sumBy } from 'es-toolkit';

import { formatTime, startOfDay, timeOf } from './clock';
import { resetDemoData } from './demoTable';
import { loadsOf, quotasOf, usageOf, usagesOf, type Consumer } from './energy';
import { POWER, WATER } from './energyKinds';
import { thingUnder, unitOfOrg, unitsUnder, within } from './energyUnits';
import { equipmentOf } from './equipment';
import { feedersOf } from './machines';
import { earlier, periodAt, periodBetween, sliceAt, type Span } from './periods';
import { energyBetween } from './plant/power';
import { enterOutput, outputsOf, productsOf } from './production';
import { adjustmentRate, billOf } from './tariff';

const NOW = timeOf('2026-07-15 11:20:30');
const LAST_READING = timeOf('2026-07-15 11:15:00');

beforeEach(() => {
  // The clock is set before the reset, so that data built afterwards takes its dates from NOW,
  // which lies between two quarter-hour readings.
  jest.useFakeTimers({ now: NOW });
  resetDemoData();
});
afterEach(() => jest.useRealTimers());

/**
 * Looked up at each call, because a constant would be filled before beforeEach sets the clock and
 * resets the data.
 */
const factory = () => unitOfOrg('110001')!;
const complex = () => unitOfOrg('110006')!;
/**
 * Passing on the same span object lets usageOf measure a device once for all consumers that share
 * it.
 */
const totalOf = (consumers: readonly Consumer[], span: Span, kind = POWER) => sumBy(consumers, one => usageOf(one, kind, span).total);

it.each(['day', 'month', 'year'] as const)('the slices and tariff periods of this %s add up to what the feeders carried', kind => {
  const period = periodAt(kind);
  for (const unit of [factory(), complex()]) {
    const carried = sumBy(feedersOf(unit.orgNo), ({ bay }) => energyBetween(bay, period.from, LAST_READING));
    const { total, byTariff, cost } = usageOf(unit, POWER, period);
    const slices = usagesOf(unit, POWER, period.slices);
    // Without this, totals of zero on both sides would pass the comparisons below.
    expect(carried).toBeGreaterThan(0);
    for (const figure of [total, sum(byTariff), sumBy(slices, slice => slice.total)]) expect(figure).toBeCloseTo(carried, 3);
    expect(sumBy(slices, slice => slice.cost)).toBeCloseTo(cost, 3);
  }
});

it('names one amount from a reading to the next, and has one just after midnight', () => {
  const todayAt = (time: string) => {
    jest.setSystemTime(timeOf(`2026-07-15 ${time}`));
    // The period is made anew for each time: amounts are remembered by span object, so a reused
    // one would return the earlier figure.
    return usageOf(factory(), POWER, periodAt('day')).total;
  };
  expect(todayAt('11:29:59')).toBe(todayAt('11:15:00'));
  expect(todayAt('11:30:00')).toBeGreaterThan(todayAt('11:29:59'));
  // Less than a quarter of an hour into the day, lastReading returns the present moment, so two
  // minutes already count.
  expect(todayAt('00:02:00')).toBeGreaterThan(0);
});

it('machines, floors, items and departments each add up to their unit', () => {
  const month = periodAt('month', timeOf('2026-06-01'));
  for (const unit of [factory(), complex()]) {
    expect(unit.machines.length).toBeGreaterThan(40);
    expect(totalOf(unit.machines, month)).toBeCloseTo(totalOf([unit], month), 3);
  }
  const floors = within(complex()).filter(({ className }) => className === 'SpaceFloor');
  const subItems = complex().items.flatMap(({ parts }) => parts);
  // Three ways of dividing the same bays must each give the whole. The items draw on feeder bays
  // alone, so the water check below leaves them out.
  for (const parts of [floors, subItems, complex().departments]) expect(totalOf(parts, month)).toBeCloseTo(totalOf([complex()], month), 3);
  expect(totalOf(complex().departments, month, WATER)).toBeCloseTo(totalOf([complex()], month, WATER), 3);
  expect(sumBy(complex().departments, ({ area }) => area)).toBe(complex().area);
});

it('the mean load of an hour that has only begun lies among those of its neighbours', () => {
  // loadsOf counts up to the present and usageOf up to the last reading. At a reading the two
  // coincide, so the mean times 11.25 hours must equal the day's total.
  jest.setSystemTime(LAST_READING);
  const today = periodAt('day');
  const [before, present] = loadsOf(factory(), today.slices.slice(-2));
  // The hour from 11:00 has run for 0.25 of its length. Dividing its energy by a full hour would
  // give a ratio near a quarter.
  expect(present!.mean / before!.mean).toBeGreaterThan(0.7);
  const [{ max, min, mean }] = loadsOf(factory(), [today]) as [{ max: number; min: number; mean: number }];
  expect([min < mean, mean < max]).toEqual([true, true]);
  expect((mean * (LAST_READING - today.from)) / 3_600_000).toBeCloseTo(usageOf(factory(), POWER, today).total, 3);
});

it('a department keeps its quota on some days and passes it on others', () => {
  const { slices } = periodBetween('day', timeOf('2026-05-01'), timeOf('2026-06-30'));
  const department = complex().departments[0]!;
  const quotas = quotasOf(department, POWER, slices);
  // A size of 2 means that both true and false occur: some days exceed 1.02 times the use of 364
  // days before, and others do not.
  expect(new Set(usagesOf(department, POWER, slices).map(({ total }, at) => total > quotas[at]!)).size).toBe(2);
});

it('knows nothing of the future, of a range that runs backwards, or of a day that last month lacked', () => {
  expect(periodAt('month').slices.at(-1)?.label).toBe('2026-07-15');
  expect(periodAt('month', timeOf('2026-08-01')).slices).toEqual([]);
  expect(periodBetween('day', timeOf('2026-07-10'), timeOf('2026-07-01')).slices).toEqual([]);
  // Start and end move back separately. The slice of 28 March ends on 29 March, which February
  // 2026 lacks, so its end becomes 1 March; for 30 March both ends meet there, leaving an empty
  // span.
  const before = (day: string) => Object.values(earlier(sliceAt('day', timeOf(day)), 'month')).map(time => formatTime(time, 'MM-DD'));
  expect(['2026-03-28', '2026-03-30', '2026-07-31'].map(before)).toEqual([
    ['02-28', '03-01'],
    ['03-01', '03-01'],
    ['07-01', '07-01'],
  ]);
});

it('has its odd units, and shows a user only their own', () => {
  const late = thingUnder('1000', '772930')!;
  expect(totalOf([late], periodAt('day'), WATER)).toBe(0);
  expect(totalOf([late], periodAt('day', startOfDay() - 1), WATER)).toBeGreaterThan(0);
  expect(unitsUnder('1000', 'EnterpriseUnit').filter(({ kinds }) => !kinds.length)).toHaveLength(1);
  expect(unitsUnder('1200', 'SpaceFactory')).toHaveLength(5);
  // The organisation 1000 finds this same id above, so undefined here means that it is hidden, not
  // absent.
  expect(thingUnder('1200', '772930')).toBeUndefined();
});

it('every factory makes two products, and keeps the output that is entered', () => {
  for (const unit of unitsUnder('1000', 'EnterpriseUnit')) expect(productsOf(unit)).toHaveLength(2);
  // Asks again at each call, so the last check reads what was stored and not a record fetched
  // before the entry.
  const today = () => outputsOf(productsOf(factory())[0]!, periodAt('month')).at(-1)!;
  expect(today().output).toBeUndefined();
  enterOutput(today(), { output: 12 });
  expect(today()).toMatchObject({ output: 12, day: { label: '2026-07-15' } });
});

describe('the bill', () => {
  // Below 0.9 each hundredth adds 0.005 down to 0.7, then 0.01 down to 0.65 and 0.02 down to 0.6.
  // Above it, two hundredths earn 0.003, but ten earn only 0.0075, so the credit does not keep
  // growing at that pace.
  it.each([
    [1, -0.0075],
    [0.92, -0.003],
    [0.9, 0],
    [0.85, 0.025],
    [0.7, 0.1],
    [0.65, 0.15],
    [0.6, 0.25],
  ])('adjusts a power factor of %s by %s', (factor, rate) => {
    expect(adjustmentRate(factor)).toBeCloseTo(rate, 6);
  });

  it('charges a whole month of capacity, and credits most customers but not all', () => {
    const month = periodAt('month', timeOf('2026-06-01'));
    // Feeders are bays too; the root filter leaves the incoming bay of each customer, hence one
    // bill apiece.
    const bills = equipmentOf('1000', 'Bay')
      .filter(({ root }) => root)
      .map(bay => billOf(bay, month));
    expect(bills[0]!.basicCharge).toBeCloseTo(bills[0]!.capacity * 30);
    const credited = bills.filter(({ adjustment }) => adjustment < 0).length;
    expect(credited).toBeGreaterThan(bills.length / 2);
    expect(bills.some(({ adjustment }) => adjustment > 0)).toBe(true);
  });
});
