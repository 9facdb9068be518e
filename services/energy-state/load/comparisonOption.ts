import type { Dayjs } from 'dayjs';
import { maxBy, sortBy, uniqBy } from 'es-toolkit';

import { meanOf } from '~/core/figure/arithmetic';
import { roundFigure } from '~/core/figure/formatFigure';
import { accent, darkText } from '~/core/kit/colors';
import { ChartLineColors } from '~/core/ui/colors';

import type { Mode } from './endpoints';
import { handlePointer } from './handlePointer';
import type { LoadItem } from './loadItems';

const looks = {
  day: { axis: '负荷(kW)', format: 'MM-DD' },
  month: { axis: '日最大负荷(kW)', format: 'YYYY-MM' },
  year: { axis: '月最大负荷(kW)', format: 'YYYY' },
};

export interface Comparison {
  mode: Mode;
  date: Dayjs;
  /** The day on which a month begins. */
  firstDay: number;
  current: LoadItem[];
  previous: LoadItem[];
}

/** The labels of both periods, each once, in the order of the period. */
function categoriesOf({ mode, firstDay, current, previous }: Comparison) {
  const placeOf = ({ label, index }: LoadItem) => (mode === 'month' ? (Number.parseInt(label, 10) - firstDay + 31) % 31 : index);
  const items = uniqBy([...current, ...previous], ({ label }) => label);
  return sortBy(items, [placeOf]).map(({ label }) => label);
}

const peakOf = (items: LoadItem[]) => maxBy(items, ({ max }) => max ?? -Infinity);

/** A load does not fit into its pin, so it stands beside it, towards the middle. The lower pin hangs, and is never in the other's way. */
function pins({ current, previous }: Comparison, categories: string[]) {
  const peaks = [peakOf(current), peakOf(previous)];
  const lower = (peaks[0]?.max ?? 0) < (peaks[1]?.max ?? 0) ? 0 : 1;
  return peaks.map((peak, at) => ({
    symbolSize: 30,
    symbolRotate: at === lower && peaks.every(one => one?.max) ? 180 : 0,
    label: {
      position: categories.indexOf(peak?.label ?? '') < categories.length / 2 ? 'right' : 'left',
      distance: 2,
      fontSize: 10,
      color: darkText,
      textBorderColor: 'white',
      textBorderWidth: 2,
    },
    data: [{ type: 'max', name: '最大负荷' }],
  }));
}

const curve = (name: string, color: string | undefined, datasetIndex: number, markPoint?: object) => ({
  type: 'line',
  name,
  datasetIndex,
  smooth: true,
  symbol: 'circle',
  showSymbol: false,
  sampling: 'average',
  itemStyle: { color },
  markPoint,
});

/** An unseen series, whose mark line crosses the whole plot and is switched by the legend. */
function meanLine(items: LoadItem[]) {
  const mean = roundFigure(meanOf(items.map(({ max }) => max)), { decimals: 2, rounding: 'halvesUpward' });
  return {
    type: 'line',
    name: '最大负荷均线',
    data: mean === undefined ? [] : items.map(({ label }) => [label, mean]),
    symbol: 'none',
    lineStyle: { opacity: 0 },
    itemStyle: { color: ChartLineColors[2] },
    markLine: { silent: true, symbol: 'none', label: { show: false }, data: mean === undefined ? [] : [{ type: 'average' }] },
  };
}

/** The loads of a period over those of the one before. */
export function comparisonOption(comparison: Comparison) {
  const { mode, date, current, previous } = comparison;
  const { axis, format } = looks[mode];
  const categories = categoriesOf(comparison);
  const [pin, formerPin] = pins(comparison, categories);
  return {
    // If it followed moves too, a finger on the handle, which lies outside the plot, would hide it at once.
    tooltip: { trigger: 'axis', triggerOn: 'click' },
    legend: { top: 0 },
    grid: { left: 50, right: 15, top: 45, bottom: 50 },
    xAxis: { type: 'category', data: categories, axisPointer: handlePointer(darkText, { size: 25, margin: 35 }) },
    yAxis: { name: axis, nameGap: 10 },
    dataset: [current, previous].map(items => ({ sourceHeader: false, source: items.map(({ label, max }) => [label, max ?? null]) })),
    series: [
      curve(date.format(format), accent, 0, pin),
      curve(date.subtract(1, mode).format(format), ChartLineColors[1], 1, formerPin),
      ...(mode === 'day' ? [] : [meanLine(current)]),
    ].map(series => ({ ...series, encode: { x: 0, y: 1 } })),
  };
}
