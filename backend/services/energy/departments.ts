/*
 * Answers the queries about the departments of a unit: their electricity, its comparison over
 * time, their ranking, and how each stands against its quota. Most replies take the unit and
 * period from the call, hand them to the shared views and rename the fields. The quota calendar
 * and the curve behind one of its cells are worked out here, both from the same pairing of use and
 * quota. A department is looked up among those of the asked unit, so an id from another unit is
 * refused.
 */
import { range } from 'es-toolkit';

import { refuse, type Call } from '../../answer';
import { DAY, timeOf, wallClock } from '../../world/clock';
import { quotasOf, usagesOf } from '../../world/energy';
import { POWER } from '../../world/energyKinds';
import type { Thing } from '../../world/energyUnits';
import { periodAt, sliceAt, type Period, type Slice, type Span } from '../../world/periods';
import { askedDayType, askedKind, askedPeriod, askedTime, askedUnit, shown } from './asked';
import { comparisonOf, indicatorsOf, rankingOf, sharesOf, soFar } from './buildingViews';
import { spaceEnergy } from './families';

const CellType = { kept: '1', over: '2', future: '3', invalid: '4' };

const askedDepartment = (call: Call) =>
  askedUnit(call, 'sbid').departments.find(({ id }) => id === call.text('deptid')) ?? refuse('部门不属于所选单位');

function ranking(call: Call) {
  const period = askedPeriod(call);
  // 20 ranks by area and 30 by head. Any other number gives undefined, which ranks by the plain
  // total.
  const per = ({ 20: 'area', 30: 'heads' } as const)[call.number('zbtype')];
  const entries = rankingOf(askedUnit(call, 'sbid').departments, askedKind(call, 'eletype'), period, per);
  return { deptrankdata: entries.map(({ name, value }) => ({ deptname: name, v: value, time: period.label })) };
}

function againstQuota(department: Thing, { slices }: Period) {
  // The quota of a slice that still runs is taken only up to the last reading, so that half a
  // day's use isn't held against a whole day's quota. Both lists follow the order of `slices`,
  // which lets them be joined by index.
  const quotas = quotasOf(department, POWER, soFar(slices));
  return usagesOf(department, POWER, slices).map(({ total }, at) => ({ date: slices[at]!.label, total, quota: quotas[at]! }));
}

/** The days of the weeks that a month touches, from Sunday on. */
function weeksOf({ from, to }: Span): Slice[] {
  // Goes back to the Sunday on or before the start, then fills whole weeks. A month of 30 days
  // that starts on a Saturday (6) begins 6 days earlier, and 36 / 7 rounded up makes 6 weeks, or
  // 42 cells. Stepping by `DAY` counts on days of equal length.
  const first = from - wallClock(from).day() * DAY;
  return range(Math.ceil((to - first) / DAY / 7) * 7).map(at => sliceAt('day', first + at * DAY));
}

const monthsOf = ({ from }: Span) => range(12).map(month => sliceAt('month', timeOf(wallClock(from).month(month))));

function quotaCalendar(call: Call) {
  const [period, isYear] = [askedPeriod(call), askedDayType(call) === 'year'];
  const assessed = againstQuota(askedDepartment(call), period);
  // Cells are matched with the assessed slices by label, so both must be labelled alike. Days of
  // the neighbouring months find no match, get a quota of 0 and end up invalid.
  const typeOf = ({ from, label }: Slice) => {
    const { total = 0, quota = 0 } = assessed.find(({ date }) => date === label) ?? {};
    // Use equal to the quota still counts as kept.
    if (quota) return total > quota ? CellType.over : CellType.kept;
    // Without a quota, a cell is future only if it starts after now and lies within the asked
    // period.
    return from > Date.now() && from >= period.from && from < period.to ? CellType.future : CellType.invalid;
  };
  const cells = isYear ? monthsOf(period) : weeksOf(period);
  return {
    deptdedata: cells.map(cell => ({ date: cell.label, v: wallClock(cell.from).format(isYear ? 'M月' : 'D'), type: typeOf(cell) })),
  };
}

/** Of one cell of the calendar: a day of a month, or a month of a year. */
function quotaCurve(call: Call) {
  // The cell's own period is one step finer than the calendar's, and its slices become the points
  // of the curve.
  const cell = periodAt(askedDayType(call) === 'year' ? 'month' : 'day', askedTime(call, 'time'));
  return {
    deptdedata: againstQuota(askedDepartment(call), cell).map(({ date, total, quota }) => ({ date, cur: shown(total), bz: shown(quota) })),
  };
}

function indicators(call: Call) {
  const rows = indicatorsOf(askedDepartment(call), POWER, askedPeriod(call), call.number('zbtype') === 1 ? 'area' : 'heads');
  return {
    deptkhzbdata: rows.map(({ time, value, quota, best }) => ({ time, zbz: shown(value, 3), qybz: shown(quota, 3), best: shown(best, 3) })),
  };
}

export default () =>
  spaceEnergy({
    queryDeptEnergyInfo: call => ({ deptenergyinfo: sharesOf(askedUnit(call, 'sbid').departments, askedPeriod(call)) }),
    queryDeptEnergyThb: call => ({ thbfxdata: comparisonOf(askedUnit(call, 'sbid'), POWER, askedPeriod(call)) }),
    querySpaceDeptRank: ranking,
    initDeptEnergydedb: quotaCalendar,
    initDeptEnergyDeChart: quotaCurve,
    queryDeptEnergyKhZb: indicators,
  });
