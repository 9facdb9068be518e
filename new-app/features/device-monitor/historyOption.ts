import { fade } from '~/core/chart/fade';
import { look } from '~/core/chart/look';
import type { ChartOption } from '~/core/chart/useChart';
import { readFigure } from '~/core/figure/readFigure';
import { DefaultLightColors } from '~/core/ui/colors';

import type { MeasureHistory } from './endpoints';

const { brand } = DefaultLightColors;

const wholeRange = { start: 0, end: 100 };

/** One line that can be zoomed, and stays quick with many thousands of points. */
export function historyOption(points: MeasureHistory['data']): ChartOption {
  const isLarge = points.length > 1000;
  return {
    animation: look.animation && !isLarge,
    animationDuration: 400,
    grid: { left: 0, right: 0, top: 0, bottom: 50, outerBoundsMode: 'same', outerBoundsContain: 'axisLabel' },
    tooltip: { trigger: 'axis', confine: true, axisPointer: { type: 'line', lineStyle: { type: 'dashed', color: brand } } },
    xAxis: {
      type: 'category',
      data: points.map(({ time }) => time ?? ''),
      axisTick: { show: false },
      // The last label ends at the edge, where one in the middle of its point would be cut.
      axisLabel: { showMaxLabel: true, alignMaxLabel: 'right', formatter: (time: string) => time.split(' ').at(-1) },
    },
    yAxis: { type: 'value', axisLine: { show: false } },
    series: [
      {
        type: 'line',
        data: points.map(({ value }) => readFigure(value) ?? null),
        smooth: true,
        showSymbol: false,
        emphasis: { disabled: true },
        itemStyle: { color: brand },
        lineStyle: { color: brand, width: 2 },
        areaStyle: { color: fade('rgba(59, 130, 246, 0.3)', 'rgba(59, 130, 246, 0.05)') },
        sampling: isLarge ? 'lttb' : undefined,
        large: true,
        largeThreshold: 2000,
        progressive: 1000,
        progressiveThreshold: 3000,
      },
    ],
    dataZoom: [
      { type: 'inside', ...wholeRange, throttle: isLarge ? 100 : 0 },
      {
        type: 'slider',
        ...wholeRange,
        height: 20,
        bottom: 20,
        left: 20,
        right: 20,
        filterMode: 'weakFilter',
        showDataShadow: true,
        handleStyle: { color: brand },
      },
    ],
  };
}
