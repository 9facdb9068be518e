/*
 * Answers the energy home page and the curves of buildings, departments and items. The home
 * figures come from `summary`, made once for each kind of energy. The curve handlers are not
 * written one by one: `curveQueries` combines every subject, measure and step into a named method.
 * A handler finds the thing and the period, has the measure give one point per slice, and labels
 * the points by position.
 */
import { refuse, type Call } from '../../answer';
import { DAY } from '../../world/clock';
import { loadsOf, quotasOf, usageOf } from '../../world/energy';
import { GAS, POWER, WATER, type EnergyKind } from '../../world/energyKinds';
import { thingUnder, type Thing } from '../../world/energyUnits';
import { periodAt, sliceAt, type Period, type Slice } from '../../world/periods';
import { askedKind, askedRange, askedThing, askedTime, askedUnit, shown } from './asked';
import { percentOver } from './buildingViews';
import { enBuild } from './families';
import { totalsOf } from './figures';

/**
 * `usual` is the kind taken when the call names no `subType`.
 */
const summary = (usual: EnergyKind) => (call: Call) => {
  const [unit, kind] = [askedUnit(call, 'dwbm'), askedKind(call, 'subType', usual)];
  const figures = (['day', 'month', 'year'] as const).flatMap(grain => {
    const { total, cost } = usageOf(unit, kind, sliceAt(grain, Date.now()));
    return [
      [`P_${grain.toUpperCase()}`, shown(total)],
      [`F_${grain.toUpperCase()}`, shown(cost)],
    ] as const;
  });
  const yesterday = sliceAt('day', Date.now() - DAY);
  // Yesterday is the day compared with the quota, as today is not over. 500 used on an area of 200
  // gives a `lastEne` of 2.5.
  const [used, [quota = 0]] = [usageOf(unit, kind, yesterday).total, quotasOf(unit, kind, [yesterday])];
  const byArea = { lastEne: shown(used / unit.area, 3), standard: shown(quota / unit.area, 3), diff: percentOver(used, quota) };
  return { data: { ...Object.fromEntries(figures), ...byArea } };
};

function itemsOfThisMonth(call: Call) {
  const month = sliceAt('month', Date.now());
  return { result: askedUnit(call, 'dwbm').items.map(item => ({ name: item.name, value: shown(usageOf(item, POWER, month).total) })) };
}

/** By the word in a method's name: whom it is about, what is measured, and in which steps. */
const subjects: Record<string, (call: Call) => Thing> = {
  '': call => askedThing(call, 'nodeId'),
  Dept: call => askedThing(call, 'nodeId'),
  // The node supplies just its `orgNo`; joined with `level` it forms the id of the item, which is
  // then looked up under the user's organisation.
  Item: call => thingUnder(call.user.orgNo, `${askedThing(call, 'nodeId').orgNo}_${call.text('level')}`) ?? refuse('分项不存在'),
};

type Points = (thing: Thing, slices: readonly Slice[], call: Call) => object[] | undefined;

/** A meter that has told nothing yet has no curve. */
const metered =
  (usual: EnergyKind): Points =>
  (thing, slices, call) => {
    // One total other than zero is enough for a curve: 0, 5, 0 gives three points, while 0, 0, 0
    // gives no `result`.
    const totals = totalsOf(thing, askedKind(call, 'subType', usual), slices);
    // The second field name follows the measure in the method's name, even if `subType` asks for
    // another kind.
    return totals.some(Boolean) ? totals.map(value => ({ value, [usual === POWER ? 'dl' : 'data']: value })) : undefined;
  };

const measures: Record<string, Points> = {
  Load: (thing, slices) =>
    loadsOf(thing, slices).map(({ max, mean }) => ({ value: shown(mean), avgLoad: shown(mean), maxLoad: shown(max) })),
  Power: metered(POWER),
  Water: metered(WATER),
  Gas: metered(GAS),
};

/**
 * `askedRange` is given the longer span and steps through it in the finer unit, so "month" yields
 * days and "year" yields months.
 */
const steps: Record<string, { periodOf: (call: Call) => Period; named: (label: string) => object }> = {
  Hour: { periodOf: call => periodAt('day', askedTime(call, 'date')), named: time => ({ time }) },
  Day: { periodOf: call => askedRange(call, 'month', 'beginDate', 'endDate'), named: date => ({ date, dataTime: date }) },
  Month: { periodOf: call => askedRange(call, 'year', 'beginDate', 'endDate'), named: month => ({ month }) },
};

/**
 * Three subjects, four measures and three steps make 36 methods, such as `queryLoadForHour`,
 * `queryDeptWaterForDay` and `queryItemPowerForMonth`. Renaming a key in these tables renames
 * methods that clients call.
 */
const curveQueries = Object.entries(subjects).flatMap(([part, subjectOf]) =>
  Object.entries(measures).flatMap(([measure, pointsOf]) =>
    Object.entries(steps).map(([step, { periodOf, named }]) => {
      const query = (call: Call) => {
        const [thing, { slices }] = [subjectOf(call), periodOf(call)];
        const points = slices.length ? pointsOf(thing, slices, call) : undefined;
        // `at` pairs a point with its slice, so a measure must return exactly one point per slice,
        // in order.
        return { result: points?.map((point, at) => ({ ...named(slices[at]!.label), ...point })) };
      };
      return [`query${part}${measure}For${step}`, query] as const;
    }),
  ),
);

export default () => {
  enBuild('queryHomeData', {
    itemEnergy: itemsOfThisMonth,
    general: summary(POWER),
    waterGeneral: summary(WATER),
    gasGeneral: summary(GAS),
  });
  enBuild('queryEnergyData', Object.fromEntries(curveQueries));
};
