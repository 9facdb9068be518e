import { formatFigure } from '~/core/figure/formatFigure';
import { readFigure } from '~/core/figure/readFigure';
import { shorten } from '~/core/figure/shorten';
import { ChartLineColors, DefaultLightColors } from '~/core/ui/colors';

import { emptyOption } from './emptyOption';
import { fade } from './fade';
import { asMeasure, writeValue, type Measure } from './measure';
import type { ChartOption } from './useChart';

type Value = number | string | null | undefined;

export interface PlotSeries {
  name: string;
  /** One per category, [time, value] pairs without categories, or one value for a line straight across. */
  values: readonly Value[] | readonly (readonly [string | number, Value])[] | Value;
  kind?: 'line' | 'bar';
  color?: string;
  /** By category, for the bars that differ from the series. */
  barColors?: readonly (string | undefined)[];
  /** Fills the space under a line. */
  area?: boolean;
  /** This line runs straight from point to point, whatever the others do. */
  straight?: boolean;
  /** A line straight across is dashed unless this says no. */
  dashed?: boolean;
  /** Series of one stack stand on top of each other. */
  stack?: string;
  /** Position of its measure, when there are two. */
  measure?: 0 | 1;
}

export interface Plot {
  /** Without them the horizontal axis is a time axis. */
  categories?: readonly string[];
  series: readonly PlotSeries[];
  measure?: string | Measure | readonly [string | Measure, string | Measure];
  /** Categories run from the bottom up, with room for long names. */
  horizontal?: boolean;
  /** At the top left. */
  title?: string;
  /** For the series without a colour of their own, in turn. */
  colors?: readonly string[];
  /** For several series unless given; in the middle, unless a title stands there too. */
  legend?: boolean | 'right';
  /** At most so wide, in points or as a share of the category: "40%". */
  barWidth?: number | `${number}%`;
  /** Lines run straight from point to point. */
  straight?: boolean;
  /** For many points unless given. */
  zoom?: boolean;
  /** How many categories are skipped between two labels, and what a label shows of its category. */
  labels?: { interval?: number; formatter?: (category: string) => string };
}

/** So many points still stand apart on a phone; more can be zoomed into. */
const FEW = 31;

const LINE = 20;
const LETTER = 10;

/** Names, unlike dates, must all be read: side by side in lines as wide as their place on a phone, or else aslant. */
function fitNames(categories: readonly string[] = []) {
  const count = categories.length;
  if (count > 12 || !categories.some(name => /\p{Script=Han}{4}/u.test(name))) return {};
  const all = { interval: 0, hideOverlap: false };
  // The plot leaves room for all of the width that is given.
  const longest = LETTER * Math.max(...categories.map(({ length }) => length));
  return count > 6
    ? { ...all, rotate: 40, width: 76, overflow: 'truncate' }
    : { ...all, width: Math.min(longest, 270 / count), overflow: 'break', lineHeight: 12 };
}

/** Of many days the last may be named, too: its label would run out of the chart. */
const fitLast = (categories?: readonly string[]) =>
  categories && categories.length > 12
    ? [...categories.slice(0, -1), { value: categories.at(-1), textStyle: { align: 'right' } }]
    : categories;

/** Beside bars that lie down there is room for two lines. */
const sideNames = { width: 84, overflow: 'break', lineHeight: 10, formatter: (name: string) => shorten(name, 15) };

const isList = (values: PlotSeries['values']): values is Exclude<PlotSeries['values'], Value> => Array.isArray(values);

/** What is no figure leaves a gap, and values beyond the last category are left out. */
function dataOf({ categories }: Plot, { values }: PlotSeries) {
  if (!isList(values)) return categories?.map(() => readFigure(values) ?? null);
  return categories ? categories.map((_, at) => readFigure(values[at]) ?? null) : values;
}

function drawSeries(plot: Plot, series: PlotSeries, kind: 'line' | 'bar', color: string, measure: Measure) {
  const { name, values, barColors, area, dashed = !isList(values), straight = plot.straight, stack } = series;
  const data = dataOf(plot, series);
  const common = {
    name,
    data,
    stack,
    [plot.horizontal ? 'xAxisIndex' : 'yAxisIndex']: series.measure ?? 0,
    itemStyle: { color },
    tooltip: { valueFormatter: (value: unknown) => writeValue(value, measure) },
  };
  if (kind === 'bar') {
    const rounded = stack || data?.some(value => Number(value) < 0) ? 0 : plot.horizontal ? [0, 3, 3, 0] : [3, 3, 0, 0];
    return {
      ...common,
      type: 'bar',
      ...(barColors && { data: data?.map((value, at) => ({ value, itemStyle: { color: barColors[at] ?? color } })) }),
      ...(plot.barWidth && { barMaxWidth: plot.barWidth }),
      itemStyle: { color, borderRadius: rounded },
      // A bar that lies down carries its figure, and needs no axis for it.
      label: {
        show: plot.horizontal && !stack,
        position: 'right',
        formatter: ({ value }: { value: unknown }) => writeValue(value, measure),
      },
    };
  }
  return {
    ...common,
    type: 'line',
    smooth: isList(values) && !straight && 0.3,
    smoothMonotone: 'x',
    showSymbol: isList(values) && values.length <= FEW,
    sampling: 'lttb',
    lineStyle: { color, width: isList(values) && values.length > FEW * 4 ? 1 : 1.5, type: dashed ? 'dashed' : 'solid' },
    areaStyle: area ? { color: fade(color), opacity: 0.25 } : undefined,
  };
}

const drawMeasure = (measure: Measure, at: number) => ({
  type: 'value',
  name: measure.title ?? (measure.unit && `(${measure.unit})`),
  min: measure.min,
  max: measure.max,
  scale: measure.fitted,
  splitLine: { show: at === 0 },
  // Rounded, the marks of tiny or close values would read the same.
  axisLabel: { formatter: (value: number) => formatFigure(value, { divisor: measure.per, grouping: true }) },
});

function plotOption(plot: Plot | null | undefined, kind: 'line' | 'bar', stack?: string): ChartOption {
  if (!plot) return emptyOption();
  const { categories, series, horizontal, title, legend = series.length > 1, zoom = (categories?.length ?? Infinity) > FEW } = plot;
  const measures = (Array.isArray(plot.measure) ? plot.measure : [plot.measure]).map(asMeasure);
  const palette = plot.colors ?? (series.length > 1 ? ChartLineColors : [DefaultLightColors.brand]);
  const kinds = series.map(one => one.kind ?? kind);
  const category = {
    type: categories ? 'category' : 'time',
    data: horizontal ? categories : fitLast(categories),
    boundaryGap: kinds.includes('bar') || categories?.length === 1,
    axisLabel: horizontal ? sideNames : { ...fitNames(categories), ...plot.labels },
  };
  const values = horizontal ? [{ show: false, boundaryGap: [0, '30%'] }] : measures.map(drawMeasure);
  // A short title shares its line with the legend.
  const legendTop = title && title.length > 6 ? LINE : 0;
  return {
    grid: { left: 4, right: 12, top: legend ? legendTop + 28 : title ? 28 : 4, bottom: 4, outerBoundsMode: 'same' },
    title: title ? { text: title, left: 0, top: 0, textStyle: { fontSize: 12, color: 'rgba(0, 0, 0, 0.75)' } } : undefined,
    legend: { show: !!legend, type: 'scroll', top: legendTop, left: title || legend === 'right' ? 'right' : 'center' },
    tooltip: { trigger: 'axis', axisPointer: { type: kinds.includes('bar') ? 'shadow' : 'line' } },
    xAxis: horizontal ? values : category,
    yAxis: horizontal ? category : values,
    dataZoom: zoom ? { type: 'inside', [horizontal ? 'yAxisIndex' : 'xAxisIndex']: 0 } : undefined,
    series: series.map((one, at) =>
      drawSeries(
        plot,
        { stack: (one.kind ?? kind) === kind ? stack : undefined, ...one },
        one.kind ?? kind,
        one.color ?? palette[at % palette.length]!,
        measures[one.measure ?? 0]!,
      ),
    ),
  };
}

/** Without a plot these show "无数据"; empty lists draw the axes alone. */
export const lineOption = (plot: Plot | null | undefined) => plotOption(plot, 'line');
export const barOption = (plot: Plot | null | undefined) => plotOption(plot, 'bar');
/** Bars on top of each other; a series of kind "line" runs over them. */
export const stackedOption = (plot: Plot | null | undefined) => plotOption(plot, 'bar', 'all');
