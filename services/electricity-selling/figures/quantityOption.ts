import { toMerged } from 'es-toolkit';

import { overLines } from '~/core/chart/overLines';
import { lineOption, type PlotSeries } from '~/core/chart/plotOption';
import type { ChartOption } from '~/core/chart/useChart';
import { formatFigure } from '~/core/figure/formatFigure';
import { readFigure } from '~/core/figure/readFigure';

import type { Shown } from './shownFields';
import { TEN_THOUSAND } from './units';

export const QUANTITY_COLORS = { declared: '#FFDD33', metered: '#4ECDB8', deviation: '#E65E5E' };

/** Width over height. */
export const CHART_RATIO = 1.7;

const TEXT = '#646464';

const labelledLine = {
  // Points without size, since a line without points has no labels either.
  showSymbol: true,
  showAllSymbol: true,
  symbolSize: 0,
  lineStyle: { width: 1 },
  emphasis: { disabled: true },
  labelLayout: { hideOverlap: true },
  label: {
    ...overLines,
    show: true,
    position: 'top',
    color: TEXT,
    fontSize: 10,
    textMargin: [0, 2],
    formatter: ({ value }: { value: unknown }) =>
      formatFigure(value, { divisor: TEN_THOUSAND, maxDecimals: 1, rounding: 'halvesUpward', missing: '' }),
  },
};

/** Of the span of all values: about as high as a label. */
const LABEL_HEIGHT = 0.14;

type Line = Pick<PlotSeries, 'name' | 'color'> & { values: readonly Shown[] };

/** Declared and metered lie close together, and two labels in one place are none: that of the lower point goes below it. */
function pointsOf(months: readonly string[], lines: readonly Line[]) {
  const figures = lines.map(({ values }) => months.map((_, at) => readFigure(values[at])));
  const known = figures.flat().filter(figure => figure !== undefined);
  const near = (Math.max(...known) - Math.min(...known)) * LABEL_HEIGHT;
  const isCovered = (value: number, above = value) => above > value && above - value < near;
  return figures.map(line =>
    line.map((value, at) =>
      value !== undefined && figures.some(other => isCovered(value, other[at])) ? { value, label: { position: 'bottom' } } : value,
    ),
  );
}

/** Lines of kWh month by month, each point with its figure in ten thousands. */
export const quantityOption = (months: readonly string[], series: readonly Line[], unit: string): ChartOption =>
  toMerged(lineOption({ categories: months, series, measure: { unit, per: TEN_THOUSAND, fitted: true }, straight: true, zoom: false }), {
    tooltip: { show: false },
    legend: { show: true, left: 'auto', right: 10, align: 'left', icon: 'rect', itemWidth: 10, itemHeight: 2, textStyle: { color: TEXT } },
    grid: { left: 45, top: 35, right: 10, bottom: 40, outerBoundsMode: 'auto' },
    xAxis: { boundaryGap: true, axisLabel: { margin: 16 }, axisLine: { onZero: false, lineStyle: { width: 0.5, color: '#B2B2B2' } } },
    yAxis: [{ axisLabel: { color: TEXT }, splitLine: { lineStyle: { type: 'dashed' } } }],
    series: pointsOf(months, series).map(data => ({ ...labelledLine, data })),
  });
