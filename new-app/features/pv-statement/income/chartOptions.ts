import { fade } from '~/core/chart/fade';
import type { ChartOption } from '~/core/chart/useChart';
import { light } from '~/core/ui/colors';

import type { YearFigure } from '../records';

/** One party's part in an income. */
export interface Share {
  name: string;
  value?: number | null;
  color: string;
}

export const yearBarsOption = ({ chartXdata, chartYdata }: Pick<YearFigure, 'chartXdata' | 'chartYdata'>): ChartOption => ({
  tooltip: { trigger: 'axis', axisPointer: { type: 'shadow' }, confine: true },
  legend: { top: 0, right: 0, itemWidth: 12, itemHeight: 7, textStyle: { fontSize: 10 } },
  // The renderer makes room for the labels by itself.
  grid: { top: 0, right: 0, bottom: 0, left: 0 },
  xAxis: { type: 'category', data: chartXdata ?? [], axisLabel: { showMinLabel: true, showMaxLabel: true } },
  yAxis: { type: 'value', name: '(元)', nameLocation: 'end' },
  series: {
    type: 'bar',
    name: '收益',
    data: chartYdata ?? [],
    barMaxWidth: 15,
    itemStyle: { borderRadius: [4, 4, 0, 0], color: fade(light.blue.DEFAULT, 'rgba(2, 123, 222, 0.3)') },
  },
});

/** What is paid out, or not known, has no slice. */
export const ringOption = (shares: readonly Share[]): ChartOption => ({
  series: {
    type: 'pie',
    radius: ['50%', '100%'],
    padAngle: 1,
    silent: true,
    label: { show: false },
    emptyCircleStyle: { color: light.gray[4] },
    data: shares.flatMap(({ name, value, color }) => (value && value > 0 ? [{ name, value, itemStyle: { color } }] : [])),
  },
});
