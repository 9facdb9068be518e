/*
 * Serves curves of load, electricity, water and gas by hour, day or month. The operations aren't
 * written out: each curve is crossed with each step, and the pair gives both the name and the
 * handler. A handler first finds the period for its step, then asks the curve for points over the
 * period's slices, and joins the two by index.
 */
import type { Call } from '../../answer';
import { loadsOf, sourcesOf } from '../../world/energy';
import { GAS, POWER, WATER, type EnergyKind } from '../../world/energyKinds';
import { periodAt, type Period, type Span } from '../../world/periods';
import { askedKind, askedRange, askedThing, askedTime, shown } from './asked';
import { enFactory } from './families';
import { totalsOf } from './figures';

/**
 * The keys become the end of the operation names, and each step reads its date from different
 * arguments.
 */
const curvePeriods: Record<string, (call: Call) => Period> = {
  Hour: call => periodAt('day', askedTime(call, 'date')),
  Day: call => askedRange(call, 'month', 'beginDate', 'endDate'),
  Month: call => periodAt('year', askedTime(call, 'year')),
};

/** The fields of a point of an hour are the same for all; those of days and months are each curve's own. */
const curves: Record<string, (call: Call, spans: readonly Span[]) => { value: number | null; fields: object }[]> = {
  Load: (call, spans) =>
    loadsOf(askedThing(call, 'nodeId'), spans).map(({ max, min, mean }) => ({
      value: shown(mean),
      fields: { maxLoad: shown(max), minLoad: shown(min), avgLoad: shown(mean) },
    })),
  Power: (call, spans) => totalsOf(askedThing(call, 'nodeId'), POWER, spans).map(value => ({ value, fields: { dl: value } })),
  Water: metered(WATER),
  Gas: metered(GAS),
};

/**
 * Must stay a function declaration: `curves` calls it while the module loads, before this line is
 * reached.
 */
function metered(usual: EnergyKind) {
  return (call: Call, spans: readonly Span[]) => {
    const [thing, kind] = [askedThing(call, 'nodeId'), askedKind(call, 'eneType', usual)];
    // A thing without a source of this kind gets an empty curve, not a row of zeros.
    return sourcesOf(thing, kind).length ? totalsOf(thing, kind, spans).map(value => ({ value, fields: { dataValue: value } })) : [];
  };
}

/**
 * "Load" and "Hour" give `queryLoadForHour`; four curves by three steps make twelve operations.
 */
const curveQueries = Object.entries(curves).flatMap(([curve, pointsOf]) =>
  Object.entries(curvePeriods).map(([step, periodOf]) => {
    const query = (call: Call) => {
      const { slices } = periodOf(call);
      // A curve must return its points in the order of the slices, or none at all, since the label
      // is taken by position.
      const result = pointsOf(call, slices).map(({ value, fields }, at) => {
        const { label } = slices[at]!;
        return step === 'Hour' ? { time: label, value } : { dataTime: label, yf: label.slice(0, 7), ...fields };
      });
      return { result };
    };
    return [`query${curve}For${step}`, query] as const;
  }),
);

export default () => enFactory('queryEnergyData', Object.fromEntries(curveQueries));
