/*
 * Turns a measure's history into the option of a line chart, with the times on a category axis and
 * the readings on a value axis. Both arrays are mapped from the same points in the same order, so
 * a reading meets its time by index alone.
 */
import type { ChartOption } from '~/core/chart/useChart';
import { readFigure } from '~/core/figure/readFigure';

import type { MeasureHistoryPoint } from './endpoints';

/**
 * A value that readFigure cannot read becomes null, which keeps its place, so later readings stay
 * at their own times. A missing or empty unit names the axis "(--)".
 */
export const historyMeasureOption = (points: readonly MeasureHistoryPoint[], name?: string, unit?: string): ChartOption => ({
  tooltip: {
    trigger: 'axis',
    axisPointer: { type: 'line' },
    borderColor: 'rgba(0, 0, 0, 0.04)',
    textStyle: { color: 'rgba(0, 0, 0, 0.65)' },
  },
  grid: { top: 40, left: 16, right: 16, bottom: 10, outerBoundsMode: 'same', outerBoundsContain: 'axisLabel' },
  xAxis: {
    type: 'category',
    boundaryGap: false,
    data: points.map(({ time }) => time),
    // The day stands above the chart already.
    axisLabel: { formatter: (time: string) => /\d\d:\d\d/.exec(time)?.[0] ?? time },
  },
  yAxis: { type: 'value', name: `(${unit || '--'})`, nameTextStyle: { align: 'right', padding: [0, 5, 0, 0] } },
  series: [
    {
      type: 'line',
      name,
      color: '#27B6A8',
      showSymbol: false,
      lineStyle: { width: 1 },
      data: points.map(({ value }) => readFigure(value) ?? null),
    },
  ],
});
