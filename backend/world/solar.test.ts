/** @jest-environment node */
import { sum, sumBy } from 'es-toolkit';

import { DAY, FIRST_DAY, HOUR, timeOf } from './clock';
import { resetDemoData } from './demoTable';
import { periodAt } from './periods';
import { switchBreaker } from './plant/breakers';
import { energyBetween } from './plant/power';
import { readingOf } from './readings';
import { yieldOf, yieldsOf } from './solar';
import { connectionDateOf, partsOf, stateOf, stationsUnder, wasActivated } from './solarStations';

/**
 * Late morning in mid-July, so the running day, month and year each have a past and a future part,
 * and the live readings further down are taken by daylight.
 */
const NOW = timeOf('2026-07-15 11:20:30');
const stationOf = (orgNo: string) => stationsUnder(orgNo)[0]!;

beforeEach(() => {
  // `yieldsOf` cuts its spans at `Date.now()`, so the figures repeat only under a pinned clock.
  jest.useFakeTimers({ now: NOW });
  resetDemoData();
});
afterEach(() => jest.useRealTimers());

it.each(['day', 'month', 'year'] as const)('the parts of a %s add up, by time, by station and by device', kind => {
  const [stations, period] = [stationsUnder('1100'), periodAt(kind)];
  const [whole, slices] = [yieldOf(stations, period), yieldsOf(stations, period.slices)];
  const singles = stations.map(station => yieldOf([station], period));
  // `hours` and the percentages are left out because quotients don't add up across parts.
  for (const key of ['generated', 'selfUsed', 'fedIn', 'expected', 'planned', 'income'] as const) {
    for (const parts of [slices, singles]) expect(sumBy(parts, part => part[key])).toBeCloseTo(whole[key], 3);
  }
  expect(sum(whole.selfUsedByTariff) + whole.fedIn).toBeCloseTo(whole.generated, 3);
  // Holds only while every station was connected before the period ends, since `yieldsOf` leaves
  // later ones out of the capacity it divides by.
  expect(whole.hours! * sumBy(stations, ({ capacity = 0 }) => capacity)).toBeCloseTo(whole.generated, 3);

  const energyOf = (className: 'Inverter' | 'COMMMETER') =>
    partsOf(stationOf('110009'), className).map(device => energyBetween(device, period.from, period.to));
  // `singles.at(-1)` has to be 110009, so this relies on that station coming last under 1100.
  expect(sum(energyOf('Inverter'))).toBeCloseTo(singles.at(-1)!.generated, 3);
  expect(energyOf('COMMMETER')[0]).toBeCloseTo(singles.at(-1)!.generated, 3);
});

it('a sound station has a believable year, and feeds some of it in', () => {
  const year = yieldOf([stationOf('110003')], periodAt('year', timeOf('2025-06-01')));
  // With 0 digits `toBeCloseTo` allows a difference below 0.5, so 700 to 2100 hours pass; the 1
  // digit on the next line narrows efficiency to between 76 and 84 percent.
  expect(year.hours! / 1400).toBeCloseTo(1, 0);
  expect(year.efficiency! / 80).toBeCloseTo(1, 1);
  expect(year.completion! / 100).toBeCloseTo(1, 0);
  expect(year.fedIn / year.generated).toBeGreaterThan(0.01);
});

it('has nothing for the future, the night, and the time before a station was connected', () => {
  const [old, young] = [stationOf('110003'), stationOf('120003')];
  expect(connectionDateOf(young)).toBe('2026-03-18');
  // The ratios are undefined rather than 0 because `percent` refuses to divide by zero. `hours` is
  // missing here since a connected station without output has 0 hours.
  const nothing = { generated: 0, planned: 0, income: 0, efficiency: undefined, completion: undefined, selfUseRatio: undefined };
  const today = periodAt('day');
  expect(yieldOf([old], periodAt('day', NOW + DAY))).toMatchObject(nothing);
  expect(yieldOf([old], { from: today.from, to: today.from + 2 * HOUR })).toMatchObject(nothing);
  expect(yieldOf([old], { from: 0, to: FIRST_DAY })).toMatchObject(nothing);
  // Its connection date lies after 2025, so no capacity counts and even `hours` is undefined.
  expect(yieldOf([young], periodAt('year', timeOf('2025-06-01')))).toMatchObject({ ...nothing, hours: undefined });
});

it("a combiner box's strings bring what its inverter gives, and a little more", () => {
  const station = stationOf('110003');
  const [box, inverter] = [partsOf(station, 'CombinerBox')[0]!, partsOf(station, 'Inverter')[0]!];
  const current = sum(Array.from({ length: 16 }, (_, at) => readingOf(box, `R${at + 1}_I`)!));
  // Amperes times volts over 1000 gives kW; two digits let the ratio run from 1.015 to 1.025.
  expect((current * readingOf(box, 'BUS_U')!) / 1000 / readingOf(inverter, 'GEN_Pt')!).toBeCloseTo(1.02, 2);
});

it('shows every state, and an opened grid breaker stops the whole station', () => {
  expect(stationsUnder('1100').map(stateOf)).toEqual(['部分离线', '在线', '在线', '离线', '部分离线']);
  expect(partsOf(stationOf('110009'), 'COMMTERM').map(wasActivated)).toEqual([true, false]);
  const station = stationOf('110003');
  // Switched only after the list of states above has been checked, as that expects the breakers
  // untouched.
  switchBreaker(partsOf(station, 'Breaker')[0]!, false);
  expect([stateOf(station), readingOf(station, 'GEN_Pt')]).toEqual(['离线', 0]);
});
