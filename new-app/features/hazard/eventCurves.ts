import { range } from 'es-toolkit';

import type { ChartOption } from '~/core/chart/useChart';

import type { HiddenDangerEvent } from './endpoints';

const GREEN = '#5EB627';
const RED = '#DE3202';
const BLUE = '#027BDE';

/** Colours a curve red across each stretch of hazard points, and green elsewhere. */
export function buildVisualMap(hazardIndexes: readonly number[], lastIndex: number) {
  const hazards = new Set(hazardIndexes);
  const pieces: { gte: number; lte: number; color: string }[] = [];
  for (const index of range(Math.max(lastIndex, 0) + 1)) {
    const color = hazards.has(index) ? RED : GREEN;
    const last = pieces.at(-1);
    if (last?.color === color) last.lte = index + 0.5;
    else pieces.push({ gte: index - 0.5, lte: index + 0.5, color });
  }
  return pieces;
}

const line = (name: string, color: string, type?: 'dashed') => ({
  type: 'line',
  name,
  smooth: true,
  itemStyle: { color },
  // A colour here would win over the pieces.
  lineStyle: { width: 1.5, type },
});

function optionOf(
  { xAxisMap, dataMap, hdPointMap, dailyMap, occurrenceTime }: HiddenDangerEvent,
  tag: string,
  name: string,
  unit: string,
): ChartOption {
  const [axis, values, daily] = [xAxisMap?.[tag] ?? [], dataMap?.[tag] ?? [], dailyMap?.[tag]];
  // Values beyond the end of the axis are drawn all the same, without a time.
  const times = range(Math.max(axis.length, values.length)).map(at => axis[at] ?? '');
  const hazardIndexes = (hdPointMap?.[tag] ?? []).map(time => axis.indexOf(time));
  const occurrence = occurrenceTime ? axis.indexOf(occurrenceTime) : -1;
  const points = values.map((value, at) => (at === occurrence ? { value, symbolSize: 8, itemStyle: { color: RED } } : value));
  return {
    grid: { left: 0, right: 0, top: 24, bottom: 0, outerBoundsMode: 'same', outerBoundsContain: 'axisLabel' },
    xAxis: {
      type: 'category',
      data: times,
      boundaryGap: false,
      axisTick: { show: true },
      axisLabel: { formatter: (time: string) => /\d\d:\d\d/.exec(time)?.[0] ?? time },
    },
    yAxis: { type: 'value' },
    tooltip: {
      trigger: 'axis',
      confine: true,
      formatter: ([point]: { dataIndex: number }[]) =>
        point ? `${times[point.dataIndex] ?? ''} : ${values[point.dataIndex] ?? ''}${unit}` : '',
    },
    visualMap: { type: 'piecewise', show: false, dimension: 0, seriesIndex: 0, pieces: buildVisualMap(hazardIndexes, times.length - 1) },
    series: [
      { ...line(name, GREEN), symbol: 'circle', symbolSize: 1.5, showAllSymbol: true, data: points },
      ...(Array.isArray(daily) ? [{ ...line('日常负荷曲线', BLUE, 'dashed'), showSymbol: false, data: daily }] : []),
    ],
  };
}

/** One chart for each tag of an event. */
export function eventCurves(event: HiddenDangerEvent) {
  if (!event.xAxisMap || !event.dataMap) return [];
  return (event.tags ?? []).map(({ tag, tagName, unit }) => {
    const name = tagName ?? tag ?? '';
    return { heading: unit ? `${name} (${unit})` : name, option: optionOf(event, tag ?? '', name, unit ?? '') };
  });
}
