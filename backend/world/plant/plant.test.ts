/** @jest-environment node */
import { sum, sumBy } from 'es-toolkit';

import { DAY, formatTime, HOUR, MINUTE, SECOND, startOfDay, timeOf } from '../clock';
import { resetDemoData } from '../demoTable';
import { addEquipment, childrenOf, equipment, equipmentOf, fedFrom, removeEquipment, type Equipment } from '../equipment';
import { curveOf, latestOf, readingOf } from '../readings';
import { onBreakerChange, switchBreaker } from './breakers';
import { addEpisode } from './episodes';
import { eventsBetween } from './events';
import { isRunning } from './links';
import { measuresOf } from './measuresOf';
import { energyBetween, energyByHourOfDay } from './power';

/** A Wednesday. */
const NOW = timeOf('2026-07-15 11:20:30');

beforeEach(() => {
  jest.useFakeTimers({ now: NOW });
  // Runs after the clock is set, because seeded troubles are dated back from the present day and a
  // passing one is kept only if it has ended by now.
  resetDemoData();
});
afterEach(() => jest.useRealTimers());

/**
 * The first match in the order of the equipment wins. The assertion hides a miss, so a wrong name
 * shows only when the result is used.
 */
const named = (orgNo: string, name: string) => [...equipment().values()].find(item => item.orgNo === orgNo && item.name.endsWith(name))!;
/**
 * A missing reading becomes NaN, which fails every closeness and order check instead of passing as
 * 0.
 */
const value = (device: Equipment, tag: string, time?: number) => readingOf(device, tag, time) ?? NaN;
const power = (device: Equipment, time?: number) => value(device, 'GEN_Pt', time);
const rise = (device: Equipment, tag: string, from: number, to: number) => value(device, tag, to) - value(device, tag, from);

/** A customer with a large roof, and one at which all is well. */
const [SOLAR, WELL] = ['110003', '110010'];
const incoming = (orgNo = SOLAR) => named(orgNo, '10kV进线柜');
const workshop = () => named(SOLAR, '一号车间');

describe('the figures agree', () => {
  it.each(['2023-08-02 03:10:00', '2025-01-14 09:41:07', '2026-05-03 12:00:00', '2026-07-15 11:20:30'])('at %s', text => {
    const time = timeOf(text);
    const transformers = equipmentOf(SOLAR, 'PowerTransformer');
    for (const transformer of transformers) {
      // Copper loss alone caps this at 1 / 1.012 = 0.988. The iron loss is fixed, so it weighs
      // more at little load: at 10% of capacity the share is 0.1 / (0.1012 + 0.0015) = 0.974, and
      // below about 3.7% it would drop under 0.95.
      const passedOn = sumBy([...fedFrom(transformer.id)], feeder => power(feeder, time)) / power(transformer, time);
      expect(passedOn).toBeGreaterThan(0.95);
      expect(passedOn).toBeLessThan(0.99);
    }
    const generated = sumBy(equipmentOf(SOLAR, 'Inverter'), inverter => power(inverter, time));
    expect(power(named(SOLAR, '光伏电站'), time)).toBeCloseTo(generated, 1);
    // Generated power runs against the direction of the incoming bay, where its strands are scaled
    // by -1, so it is subtracted here.
    expect(power(incoming(), time)).toBeCloseTo(sumBy(transformers, transformer => power(transformer, time)) - generated, 1);

    const bay = workshop();
    const read = (tag: string) => value(bay, `GEN_${tag}`, time);
    expect(read('Pa') + read('Pb') + read('Pc')).toBeCloseTo(read('Pt'), 2);
    expect(Math.hypot(read('Pt'), read('Qt'))).toBeCloseTo(read('St'), 2);
    expect(read('Pt') / read('St')).toBeCloseTo(read('PFt'), 2);
    expect((read('Ub') * read('Ib')) / 1000).toBeCloseTo(read('Sb'), 2);
    for (const watcher of [childrenOf(bay.id)[0]!, named(SOLAR, `${bay.name}电表`)]) {
      // Exact equality holds because a watcher is read through the strands of the device that
      // carries its power, not through a calculation of its own.
      for (const tag of ['Ua', 'Ic', 'Pt', 'SupWh']) expect(value(watcher, `GEN_${tag}`, time)).toBe(read(tag));
    }
  });

  it.each([
    ['一号车间', 'GEN_Pt', 'GEN_SupWh', 'GEN_DmdWh'],
    ['1号变压器', 'GEN_Qt', 'GEN_SupVArh', 'GEN_DmdVArh'],
    ['1号逆变器', 'GEN_Pt', 'GEN_SupWh', 'GEN_DmdWh'],
    ['10kV进线柜', 'GEN_Pt', 'GEN_SupWh', 'GEN_DmdWh'],
  ])('at %s the area under %s is the rise of %s less that of %s, also through an overload', (name, tag, forward, reverse) => {
    const [from, to] = [timeOf('2026-07-15 08:37:15'), NOW];
    // The overload lasts from 08:57:15 to 10:07:15, so both of its edges fall inside the measured
    // span and within an hour of the clock.
    addEpisode(workshop(), { kind: 'overload', from: from + 20 * MINUTE, to: from + 90 * MINUTE, level: 1.2 });
    const device = named(SOLAR, name);
    // Each sample stands for 3 seconds, so the sum is divided by 1200 to get kWh: a steady 120 kW
    // gives 20 samples a minute, 2400 / 1200 = 2 kWh.
    const area = (sumBy(curveOf(device, tag, from + 1, to, 3 * SECOND), ([, kW]) => kW) * 3 * SECOND) / HOUR;
    expect((rise(device, forward, from, to) - rise(device, reverse, from, to)) / area).toBeCloseTo(1, 2);
  });

  it('a year is the sum of its parts, and of its hours of the day', () => {
    const [from, middle] = [NOW - 365 * DAY, timeOf('2026-03-08 12:34:56')];
    const year = energyBetween(incoming(), from, NOW);
    // The split at 12:34:56 cuts an hour in two, which must be counted neither twice nor short.
    // The extra day at the end adds nothing, since energy stops at the present.
    expect(energyBetween(incoming(), from, middle) + energyBetween(incoming(), middle, NOW + DAY)).toBeCloseTo(year, 3);
    expect(rise(incoming(), 'GEN_SupWh', from, NOW)).toBeCloseTo(year, 1);
    expect(sum(energyByHourOfDay(incoming(), from, NOW))).toBeCloseTo(year, 3);

    const yields = energyByHourOfDay(named(SOLAR, '光伏电站'), from, NOW);
    expect([yields[2], yields[22]]).toEqual([0, 0]);
    expect([11, 12]).toContain(yields.indexOf(Math.max(...yields)));
  });

  it('no counter runs backwards on a day on which the PV feeds in', () => {
    // Starts with yesterday and goes back, so that each day tried is complete.
    const days = Array.from({ length: 120 }, (_, back) => startOfDay() - (back + 1) * DAY);
    const day = days.find(start => energyBetween(incoming(), start, start + DAY, { reverse: true }) > 100)!;
    for (const tag of ['GEN_SupWh', 'GEN_DmdWh']) {
      const counts = curveOf(incoming(), tag, day, day + DAY).map(([, count]) => count);
      // Equal to its own sorted copy means that the counter never falls; standing still is
      // allowed.
      expect(counts).toEqual([...counts].sort((one, other) => one - other));
      expect(counts.at(-1)).toBeCloseTo(value(incoming(), tag, day + DAY), 1);
      expect(counts.at(-1)).toBeGreaterThan(counts[0]!);
    }
  });

  it('feeders have weekends and seasons', () => {
    const dayOf = (name: string, date: string) => energyBetween(named(SOLAR, name), timeOf(date), timeOf(date) + DAY);
    // A Sunday against a Tuesday of the same week, so that the season hardly matters.
    expect(dayOf('一号车间', '2026-04-12')).toBeLessThan(dayOf('一号车间', '2026-04-14') * 0.7);
    // Both days are Tuesdays, which leaves the season as the main difference.
    expect(dayOf('中央空调', '2026-04-21')).toBeLessThan(dayOf('中央空调', '2025-07-22') * 0.7);
  });
});

describe('a breaker', () => {
  it('cuts off what is behind it from its opening until it closes, and leaves the past alone', () => {
    const feeder = workshop();
    const breaker = childrenOf(feeder.id)[0]!;
    const heard = jest.fn();
    onBreakerChange(heard);
    // Ends a millisecond before the switching, as the opening itself counts from NOW.
    const past = () => curveOf(feeder, 'GEN_Ia', NOW - 2 * HOUR, NOW - 1);
    const before = { past: past(), feeder: power(feeder), incoming: power(incoming()), count: value(feeder, 'GEN_SupWh') };

    switchBreaker(breaker, false);
    // The bay and its breaker act as one switch: this second opening changes nothing, and the
    // listener below hears of the feeder just once for the opening and once for the closing.
    switchBreaker(feeder, false);
    expect(['GEN_STATE', 'GEN_Ia', 'GEN_Qt'].map(tag => value(feeder, tag))).toEqual([0, 0, 0]);
    expect(value(feeder, 'GEN_Ua')).toBeGreaterThan(220);
    // The incoming bay loses slightly more than the feeder drew, about 1.012 times as much,
    // because the transformer's copper loss goes with it. One digit leaves room for that.
    expect((before.incoming - power(incoming())) / before.feeder).toBeCloseTo(1, 1);
    expect(past()).toEqual(before.past);

    jest.advanceTimersByTime(2 * HOUR);
    switchBreaker(breaker, true);
    expect(value(feeder, 'GEN_SupWh')).toBeCloseTo(before.count, 2);
    expect(power(feeder)).toBeGreaterThan(0);
    expect(heard.mock.calls).toEqual([false, true].map(closed => [feeder, closed]));
    expect(eventsBetween(NOW)[0]).toMatchObject({ kind: 'breakerOpened', device: feeder, from: NOW, to: NOW + 2 * HOUR });
  });

  // The last column is the expected sign of the workshop's voltage: 0 when it is dead, 1 when it
  // stays live.
  it.each([
    ['10kV进线柜', ['一号车间', '2号变压器', '光伏电站', '1号逆变器'], 0],
    ['并网断路器', ['光伏电站', '1号逆变器'], 1],
  ])('%s stops %j', (name, behind, feedersLive) => {
    switchBreaker(named(SOLAR, name), false);
    expect(behind.map(other => power(named(SOLAR, other)))).toEqual(behind.map(() => 0));
    expect(Math.sign(value(workshop(), 'GEN_Ua'))).toBe(feedersLive);
    for (const device of [...behind, name].map(other => named(SOLAR, other))) {
      // An absent reading is allowed and counts as 0 here. What this catches is NaN or infinity,
      // such as from dividing by a power or voltage that has dropped to zero.
      expect(Object.keys(measuresOf(device)).filter(tag => !Number.isFinite(readingOf(device, tag) ?? 0))).toEqual([]);
    }
  });
});

it('a new load counts upward from its first day, and no longer once it is removed', () => {
  const feeder = workshop();
  const [earlier, now] = [power(feeder, NOW - HOUR), power(feeder)];
  const load = { load: 'lighting', capacity: 10, fedBy: feeder.id, since: NOW - MINUTE } as const;
  const added = addEquipment({ name: '照明箱', className: 'Bay', orgNo: SOLAR, ...load });
  // Before its `since` a device has no reading at all, and it must not alter the past of the
  // feeder above it either.
  expect(readingOf(added, 'GEN_Pt', NOW - HOUR)).toBeUndefined();
  expect(power(feeder, NOW - HOUR)).toBe(earlier);
  expect(power(feeder) - now).toBeCloseTo(power(added), 2);
  removeEquipment(added.id);
  expect(power(feeder)).toBe(now);
});

describe('troubles', () => {
  it('each event shows in its curve', () => {
    const events = eventsBetween(NOW - 63 * DAY).filter(({ device }) => device.orgNo.startsWith('11'));
    const states = { earthFault: 1, lostLink: 1, stoppedInverter: 0, breakerOpened: 0 };
    // An event without a limit gets NaN, with which each comparison below is false. As these are
    // negated, such an event lands in the unseen ones rather than slipping through.
    const unseen = events.filter(({ kind, device, tag, from, limit = NaN }) => {
      const shown = readingOf(device, tag, from);
      // A controller has no tag for its link, and a meter behind a lost concentrator reports nothing else.
      if (shown === undefined) return kind !== 'lostLink';
      if (kind === 'lowVoltage') return !(shown < limit);
      return kind === 'overload' || kind === 'hotCable' || kind === 'leakage' ? !(shown > limit) : shown !== states[kind];
    });
    expect(unseen).toEqual([]);
    // Four kinds are judged by a limit and four by a state, and all of them must occur.
    expect(new Set(events.map(({ kind }) => kind)).size).toBe(8);
    expect(new Set(events.map(({ id }) => id)).size).toBe(events.length);
    expect(events.filter(({ device }) => device.orgNo === WELL)).toEqual([]);
  });

  it.each(['2026-01-01 00:00:01', '2027-02-28 12:30:00', '2028-10-09 23:59:59'])('the same go on at %s', text => {
    const goingOn = () => eventsBetween(Date.now()).map(({ device, kind }) => `${device.id} ${kind}`);
    const usual = goingOn().sort();
    jest.setSystemTime(timeOf(text));
    resetDemoData();
    // Lasting troubles start a fixed number of days before the present day and passing ones have
    // ended, so the date of the start makes no difference.
    expect(goingOn().sort()).toEqual(usual);
    const running = (station: Equipment) => [...new Set(fedFrom(station.id).map(inverter => isRunning(inverter)))].sort();
    // Both values appear where single inverters are stopped, and false alone where the whole
    // station is.
    expect(equipmentOf('1100', 'EpowerSystem').map(running)).toEqual([[false, true], [true], [true], [false], [false, true]]);
  });

  it('a meter whose concentrator is lost tells its last values, and has a gap in its curve', () => {
    const [meter, lost] = [named(WELL, '10kV进线柜电表'), timeOf('2026-07-15 10:02:00')];
    expect(value(meter, 'GEN_STATE')).toBe(0);
    addEpisode(named(WELL, '集中器'), { kind: 'lostLink', from: lost });
    // The link state goes on being reported, with 1 for a lost link, while the other tags freeze
    // at the last second before the loss.
    expect(latestOf(meter, 'GEN_STATE')).toEqual([NOW, 1]);
    expect(latestOf(meter, 'GEN_Pt')).toEqual([lost - SECOND, power(incoming(WELL), lost - SECOND)]);
    expect(formatTime(curveOf(meter, 'GEN_Pt', startOfDay(), NOW).at(-1)![0])).toBe('2026-07-15 10:00:00');
  });
});
