/*
 * Turns the series that the endpoints deliver into ECharts options, without fetching or drawing.
 * Each option is merged over one common base, and takes one of two forms: a single curve over a
 * fading area, or bars on an energy axis whose unit follows the data. A null stays in its series
 * as a gap, and counts as zero only where the largest value is sought for an axis.
 */
import { toMerged } from 'es-toolkit';

import { fade } from '~/core/chart/fade';
import type { ChartOption } from '~/core/chart/useChart';
import { formatFigure } from '~/core/figure/formatFigure';
import type { CalendarKind } from '~/core/period/period';
import { energyUnitOf } from '~/new-app/features/monitor/valueUnitChange';

import type { CategorySeries, ConsumptionRatioSeries, PowerPlanSeries } from './endpoints';

type Values = CategorySeries['vals'];

const base = {
  grid: { left: 28, right: 28, bottom: 10, top: 40, outerBoundsMode: 'same', outerBoundsContain: 'axisLabel' },
  tooltip: { trigger: 'axis', padding: 2, borderWidth: 0.5, borderColor: 'rgba(0, 0, 0, 0.04)', textStyle: { fontSize: 10 } },
  xAxis: { type: 'category', axisLabel: { showMinLabel: true, showMaxLabel: true } },
};

/**
 * The merge goes into nested objects and leaves `base` untouched. So `grid: { top: 50 }` replaces
 * the 40 and keeps the other sides.
 */
const getChartOption = (option: ChartOption): ChartOption => toMerged(base, option);

/**
 * The leading 0 keeps an empty list from giving -Infinity, which no axis could use.
 */
const largestOf = (values: Values) => Math.max(0, ...values.map(value => value ?? 0));

/** Only its labels are scaled: the values, and so the tooltips, stay in kWh. */
function energyAxis(values: Values) {
  // The largest value picks the unit for the whole axis: up to 10,000 it stays kWh, while 10,000.5
  // is already labelled in MWh.
  const { unit, divisor } = energyUnitOf(largestOf(values));
  return {
    type: 'value',
    name: unit,
    nameGap: 8,
    nameTextStyle: { padding: [0, 40, 0, 0] },
    axisLabel: divisor > 1 ? { formatter: (kWh: number) => formatFigure(kWh, { divisor, maxDecimals: 2 }) } : {},
  };
}

/**
 * `rgb` is the bare "r, g, b" text, since both ends of the fade build their own colour from it.
 * With `barGap` 0 the planned and the actual bar of one period touch.
 */
const bars = (name: string, data: Values, rgb: string) => ({
  type: 'bar',
  name,
  data,
  barMaxWidth: 5,
  barGap: 0,
  itemStyle: { borderRadius: [3, 3, 0, 0], color: fade(`rgb(${rgb})`, `rgba(${rgb}, 0.65)`) },
});

const BLUE = '2, 123, 222';

interface CurveLook {
  name: string;
  rgb: string;
  /** Of the area right under the line. */
  opacity: number;
  /**
   * Left out, ECharts finds the top of the axis from the data, as for the load curve.
   */
  max?: number;
}

/**
 * Without the boundary gap the curve starts right at the axis instead of half a category in.
 */
const curveOption = (labels: unknown[], data: Values, { name, rgb, opacity, max }: CurveLook) =>
  getChartOption({
    tooltip: { axisPointer: { type: 'line' }, textStyle: { color: 'rgba(0, 0, 0, 0.65)' } },
    xAxis: { data: labels, boundaryGap: false },
    yAxis: { type: 'value', max, splitNumber: 5 },
    series: [
      {
        type: 'line',
        name,
        data,
        color: `rgb(${rgb})`,
        showAllSymbol: true,
        lineStyle: { width: 1 },
        areaStyle: { color: fade(`rgba(${rgb}, ${opacity})`, `rgba(${rgb}, 0)`) },
      },
    ],
  });

/** The period stands above the chart, so "2026-12-05" reads "05" in its month and "2026-3" reads "3" in its year. */
const withinPeriod = (labels: unknown[], type: CalendarKind) =>
  labels.map(label => (typeof label === 'string' ? label.replace(type === 'month' ? /^\d+-\d+-/ : /^\d+-/, '') : label));

export const generationOption = ({ cats, vals }: CategorySeries) =>
  getChartOption({
    tooltip: { axisPointer: { type: 'shadow' } },
    xAxis: { data: cats },
    yAxis: energyAxis(vals),
    series: [bars('发电量', vals, BLUE)],
  });

export const loadOption = ({ cats, vals }: CategorySeries) => curveOption(cats, vals, { name: '功率', rgb: '39, 182, 168', opacity: 0.25 });

/**
 * The axis reaches 100 even when the ratios are low, and goes higher only for a larger one: [80,
 * null] ends at 100, [80, 130] at 130.
 */
export const consumptionOption = ({ xaxis, yaxis }: ConsumptionRatioSeries, type: CalendarKind) =>
  curveOption(withinPeriod(xaxis, type), yaxis, { name: '消纳率', rgb: '250, 140, 22', opacity: 0.2, max: largestOf([100, ...yaxis]) });

/**
 * Both kinds of bars share the left axis, so its unit is chosen from plans and actual values
 * together: plans [1, null] and values [20000, null] give MWh. The completion rate is a percentage
 * and hangs on the second axis by `yAxisIndex`; the order of the two axes must therefore stay.
 */
export const planOption = ({ cats, vals, plans, completionRates }: PowerPlanSeries, type: CalendarKind) =>
  getChartOption({
    tooltip: { axisPointer: { type: 'cross' } },
    grid: { top: 50 },
    legend: { top: 25, icon: 'rect', textStyle: { fontSize: 8 } },
    dataZoom: [{ type: 'inside', orient: 'horizontal' }],
    xAxis: { data: withinPeriod(cats, type), axisPointer: { type: 'shadow' } },
    yAxis: [
      energyAxis([...plans, ...vals]),
      {
        type: 'value',
        min: 0,
        max: largestOf([100, ...completionRates]),
        axisLabel: { formatter: '{value}%' },
        splitLine: { show: false },
      },
    ],
    series: [
      bars('计划发电量(kWh)', plans, '250, 221, 153'),
      bars('实际发电量(kWh)', vals, BLUE),
      { type: 'line', name: '完成率', data: completionRates, color: '#5EB627', yAxisIndex: 1 },
    ],
  });
