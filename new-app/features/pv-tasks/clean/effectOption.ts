import type { ChartOption } from '~/core/chart/useChart';
import { readFigure } from '~/core/figure/readFigure';
import { formatNumber } from '~/core/ui/formatNumber';

import type { CleanTaskEffect } from './record';

const CLEANING = '清洗';
const GREY = '#666';
const GREEN = '#2ECC71';

/** A date's year stands above its month and day. */
const inTwoLines = (label: string) => label.replace(/-(?=[^-]*-[^-]*$)/, '\n');

const valueAxis = (name: string, splitLine: object) => ({
  type: 'value',
  name,
  nameTextStyle: { color: GREY },
  axisLine: { show: false },
  axisTick: { show: false },
  axisLabel: { color: GREY },
  splitLine,
});

/** The days before a cleaning and those after it, with a gap between them. */
export function effectOption({ thePastSevenDays: before, theNextSevenDays: after }: CleanTaskEffect): ChartOption {
  const days = [...before, undefined, ...after];
  const valuesOf = (field: 'ele' | 'efficiency') => days.map(day => readFigure(day?.[field]) ?? null);
  const pointerText = ({ value }: { value: string | number }) => (typeof value === 'number' ? formatNumber(value) : inTwoLines(value));
  return {
    grid: { left: 10, right: 10, top: 35, bottom: 0, outerBoundsContain: 'all', outerBounds: { left: 16, right: 10, top: 0, bottom: 0 } },
    legend: { top: 0, itemGap: 20, itemWidth: 10, itemHeight: 6, textStyle: { fontSize: 10 } },
    tooltip: {
      trigger: 'axis',
      confine: true,
      axisPointer: { type: 'cross', label: { formatter: pointerText } },
      textStyle: { fontSize: 10 },
      borderWidth: 0.5,
      borderColor: 'rgba(0, 0, 0, 0.04)',
    },
    xAxis: [
      {
        type: 'category',
        data: days.map(day => day?.date ?? CLEANING),
        axisLine: { lineStyle: { width: 0.5 } },
        axisTick: { show: false },
        axisLabel: { color: GREY, lineHeight: 12, formatter: inTwoLines },
      },
      {
        type: 'category',
        position: 'bottom',
        data: days.map(day => (day ? '' : CLEANING)),
        axisLine: { show: false },
        axisTick: { show: false },
        axisPointer: { show: false },
        axisLabel: { inside: true, interval: 0, fontSize: 10, color: '#027BDE', margin: 0 },
      },
    ],
    yAxis: [valueAxis('电量(kWh)', { lineStyle: { width: 0.5, color: '#E4E4E4' } }), valueAxis('PR(%)', { show: false })],
    series: [
      { name: '发电量', type: 'bar', data: valuesOf('ele'), color: '#4A90E2', barWidth: 8 },
      {
        name: '电站性能',
        type: 'line',
        yAxisIndex: 1,
        data: valuesOf('efficiency'),
        color: GREEN,
        lineStyle: { width: 1.5 },
        symbol: 'circle',
        symbolSize: 2,
      },
    ],
  };
}
