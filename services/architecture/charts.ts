import { z } from 'zod';

import { Label, listOf, Shown } from '~/core/api/replyParts';
import { emptyOption } from '~/core/chart/emptyOption';
import type { Measure } from '~/core/chart/measure';
import { barOption, stackedOption, type PlotSeries } from '~/core/chart/plotOption';
import { accent, chart } from '~/core/kit/colors';
import type { CalendarKind } from '~/core/period/period';

// What several screens draw alike, each with the record that it is drawn from.

/** What the screens ask about: a unit or a node of it, in a day, a month or a year. */
export interface PeriodQuery {
  sbid: string;
  daytype: string;
  time: string;
}

export const measureOf = (unit = ''): Measure => ({ unit, title: unit, exact: true });

/** The look of a chart of several series. */
export const compared = (unit: string) => ({ measure: measureOf(unit), colors: chart, legend: 'right' as const });

/** One series for each field of the rows, by the series' names. */
export const seriesOf = <Field extends string>(rows: readonly { [_ in Field]?: Shown }[], fields: Record<string, Field>): PlotSeries[] =>
  Object.entries(fields).map(([name, field]) => ({ name, values: rows.map(row => row[field]) }));

/** A floor, an item or a department, with its use in all and through the period. */
export const Share = z.object({
  floorname: Label,
  totalvalue: Shown.transform(total => parseFloat(String(total))),
  cats: listOf(Label),
  values: listOf(Shown),
});
export type Share = z.infer<typeof Share>;

export const slicesOf = (shares: readonly Share[]) => shares.map(share => ({ name: share.floorname, value: share.totalvalue }));

export function trendOption(shares: readonly Share[], kind: CalendarKind) {
  const [first] = shares;
  if (!first) return emptyOption();
  return stackedOption({
    ...compared('kWh'),
    categories: first.cats,
    series: shares.map(({ floorname: name, values }) => ({ name, values })),
    labels: { interval: 2, formatter: category => (kind === 'day' ? category : category.slice(-2)) },
  });
}

export const Compared = z.object({ name: Label, curdata: Shown, lastmdata: Shown, lastydata: Shown });

export const comparisonOption = (rows: readonly z.infer<typeof Compared>[], unit: string) =>
  rows.length
    ? barOption({
        ...compared(unit),
        categories: rows.map(row => row.name),
        series: seriesOf(rows, { 本期: 'curdata', 上月同期: 'lastmdata', 去年同期: 'lastydata' }),
      })
    : emptyOption();

/** One series of bars in the brand colour. */
export const rankingPlot = (name: string, unit: string, categories: readonly string[], values: readonly Shown[]) => ({
  categories,
  series: [{ name, values, color: accent }],
  measure: measureOf(unit),
  barWidth: 24,
});
