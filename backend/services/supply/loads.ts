/*
 * Answers for loads: curves of a day, month or year for several units at once, the highest load of
 * a billing month, a device's daily figures and the power factor. The curve routes all come from
 * one table, whose entries turn the call into spans and have `loadRangesOf` find the highest,
 * lowest and average load in each. Calendar months and years use the same functions as those of
 * readings, with 1 as the settling day.
 */
import { range } from 'es-toolkit';
import { z } from 'zod';

import { refuse, type Call } from '../../answer';
import { BUSINESS, legacy } from '../../legacy';
import { rest } from '../../rest';
import { DAY, formatTime } from '../../world/clock';
import { deviceUnder, type Equipment } from '../../world/equipment';
import { sliceAt, slicesOf, type Span } from '../../world/periods';
import { latestOf } from '../../world/readings';
import { billingMonthAt, incomingBaysOf, loadRangesOf, loadsOfDay, monthsFrom, settleDayOf } from '../../world/supply';
import { askedTime } from '../energy/asked';
import { askedBays, askedDay, askedDays, askedMonth, askedOrg, orgOfUser } from './asked';

/**
 * Refuses anything but a whole number from 1 to 31.
 */
const askedSettleDay = ({ read }: Call) => read({ settleDay: z.number().int().min(1).max(31) }).settleDay;

/**
 * Every span keeps its place in the three lists, with null where there are no loads. Callers get
 * no dates beside the points, so dropping one would shift all that follow.
 */
function pointsOf(bays: Equipment[], spans: Span[]) {
  const ranges = loadRangesOf(bays, spans);
  const points = (field: 'max' | 'min' | 'avg') => ranges.map(loads => loads?.[field] ?? null);
  return { maxLoadPoints: points('max'), minLoadPoints: points('min'), avgLoadPoints: points('avg') };
}

/**
 * For February 2026 and settling day 25, the month runs from 25 January up to 25 February, which
 * is left out: 31 points, with `startDate` 2026-01-25.
 */
function monthPoints(call: Call, bays: Equipment[], settleDay: number) {
  const { from, to } = askedMonth(call, 'month', settleDay);
  const days = range(from, to, DAY).map(day => ({ from: day, to: day + DAY }));
  return { startDate: formatTime(from, 'YYYY-MM-DD'), ...pointsOf(bays, days) };
}

/** A year's first bill is the one that holds New Year's Day. */
function yearPoints(call: Call, bays: Equipment[], settleDay: number) {
  const year = sliceAt('year', askedTime(call, 'statYear'));
  // Both ends of the year go through this. For 2026 and settling day 25 the span begins on 25
  // December 2025 and ends on 25 December 2026, so it holds twelve bills and the next year starts
  // where this one stops.
  const startAt = (time: number) => billingMonthAt(settleDay, time).from;
  return { statYear: year.label, ...pointsOf(bays, monthsFrom({ from: startAt(year.from), to: startAt(year.to) })) };
}

function dayPoints(call: Call, bays: Equipment[]) {
  const { from, label } = askedDay(call, 'day');
  return { statDay: label, points: loadsOfDay(bays, from) };
}

/**
 * The route's last part, the name of the list in its answer, and what makes one unit's entry.
 */
const curves: [method: string, list: string, entry: (call: Call, bays: Equipment[]) => object][] = [
  ['dayPoints', 'dayPointsList', dayPoints],
  ['normalMonthPoints', 'monthPointsList', (call, bays) => monthPoints(call, bays, 1)],
  ['settleMonthPoints', 'monthPointsList', (call, bays) => monthPoints(call, bays, askedSettleDay(call))],
  ['normalYearPoints', 'yearPointsList', (call, bays) => yearPoints(call, bays, 1)],
  ['settleYearPoints', 'yearPointsList', (call, bays) => yearPoints(call, bays, askedSettleDay(call))],
];

/** Of the running billing month, unless days are named. */
function maxLoad(call: Call) {
  const { orgNo } = askedOrg(call, 'buro');
  // A single span is asked for, so the first range is the whole answer. Without loads `value` is
  // undefined.
  const [loads] = loadRangesOf(incomingBaysOf(orgNo), [call.args.startDate ? askedDays(call) : billingMonthAt(settleDayOf(orgNo))]);
  return { value: loads?.max, unit: 'kW' };
}

function dailyStatistics({ user, number }: Call) {
  const device = deviceUnder(user.orgNo, number('devId')) ?? refuse('设备不存在或无权查看');
  const days = slicesOf({ from: number('start'), to: number('end') }, 'day');
  // Days without loads are left out here, unlike in the curves, as each row carries its own date.
  // The date is looked up by position before any row is dropped.
  return loadRangesOf([device], days).flatMap((loads, at) => (loads ? { date: days[at]!.from, ...loads } : []));
}

export default () => {
  for (const [method, list, entry] of curves) {
    // Each unit is checked by `orgOfUser`, so one outside the user's reach refuses the whole call.
    rest.post(`pdops-openservice/load/subburo/${method}`, call => ({
      [list]: call.texts('subburos').map(subburo => ({ subburo, ...entry(call, incomingBaysOf(orgOfUser(call, subburo).orgNo)) })),
    }));
  }
  legacy.on('electric_load_statistics', '', '', dailyStatistics);
  legacy.on(BUSINESS, 'Energy_Statistics_Handler', 'Max_load', maxLoad);
  legacy.on(BUSINESS, 'Energy_Statistics_Handler', 'PF_total', call => {
    // Only the first incoming bay is looked at, even where a unit has several.
    const [bay] = askedBays(call, 'buro');
    return { value: bay && latestOf(bay, 'GEN_PFt')?.[1] };
  });
};
