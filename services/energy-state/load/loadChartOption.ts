import dayjs from 'dayjs';
import { uniq } from 'es-toolkit';

import { readFigure } from '~/core/figure/readFigure';

import type { DailyLoad, LoadCurve, LoadPoint, LoadStatistics } from '../state/records';
import { handlePointer } from './handlePointer';

const POINTER = '#004E52';
const HANDLE = { size: 30, margin: 20 };
const MIDDLE = '46%';

const clock = (time: DailyLoad['maxTime']) => (time && dayjs(time).isValid() ? dayjs(time).format('HH:mm') : '--');

const line = { type: 'line', smooth: true, symbol: 'none' };

function realTimePart({ data, group }: LoadCurve) {
  return {
    datasets: group.map(({ name, range, todayOffset }) => ({
      name,
      sourceHeader: false,
      source: data.slice(...range).map(([time, value]) => [time + todayOffset, value]),
    })),
    series: group.map(({ name }, at) => ({
      ...line,
      id: `day-${at}`,
      name,
      datasetIndex: at,
      areaStyle: { opacity: 0.25 },
      encode: { x: 0, y: 1 },
    })),
  };
}

/** A stack can't cross 0, so all values are raised until the lowest is not below it; the axis' labels take that back. */
function statisticsPart({ data }: LoadStatistics, datasetIndex: number) {
  const base = Math.floor(Math.min(0, ...data.map(({ min }) => readFigure(min) ?? 0)));
  const source = data.map(day => {
    const [min = NaN, max = NaN, avg = NaN] = [day.min, day.max, day.avg].map(readFigure);
    return { ...day, range: max - min, baseMin: min - base, baseAvg: avg - base };
  });
  const over = (y: string) => ({ ...line, datasetIndex, xAxisIndex: 1, yAxisIndex: 1, encode: { x: 'date', y } });
  const band = { name: '日变化范围', stack: 'range-band', lineStyle: { opacity: 0 }, itemStyle: { color: '#ccc' } };
  const zero = { silent: true, symbol: 'none', label: { formatter: '0' }, data: [{ yAxis: -base }] };
  return {
    base,
    dataset: { dimensions: ['date', 'range', 'baseMin', 'baseAvg'], source },
    series: [
      { ...over('baseAvg'), id: 'statistics-avg', name: '日统计均值', sampling: 'average', z: 3, markLine: base ? zero : undefined },
      { ...over('baseMin'), ...band, id: 'statistics-min' },
      { ...over('range'), ...band, id: 'statistics-range', areaStyle: { color: '#ccc' } },
    ],
  };
}

interface Pointed {
  seriesName: string;
  value: LoadPoint | DailyLoad;
}

const dayLines = ({ date, avg, max, maxTime, min, minTime }: DailyLoad) => [
  dayjs(date).format('YYYY-M-D'),
  `平均：${avg ?? '--'}`,
  `最大：${max ?? '--'}`,
  `最大时间：${clock(maxTime)}`,
  `最小：${min ?? '--'}`,
  `最小时间：${clock(minTime)}`,
];

function tooltipOf(pointed: Pointed[]) {
  let lines: string[] = [];
  for (const { seriesName, value } of pointed) {
    if (!Array.isArray(value)) return dayLines(value).join('\n');
    const time = clock(value[0]);
    lines = [...(lines[0] === time ? lines : [time]), `${seriesName}：${value[1] ?? '--'}`];
  }
  return lines.join('\n');
}

/** Today's load over yesterday's above, the days of a year below. Either may be missing. */
export function loadChartOption(curve?: LoadCurve, statistics?: LoadStatistics) {
  const { datasets = [], series = [] } = curve ? realTimePart(curve) : {};
  const lower = statistics && statisticsPart(statistics, datasets.length);
  const sides = { left: 50, right: 20 };
  return {
    title: [
      { text: '实时记录', left: 4, top: 6 },
      { text: '日统计', left: 4, bottom: MIDDLE },
    ],
    legend: [
      { top: 8, data: ['昨日', '今日'] },
      { bottom: MIDDLE, data: uniq(lower?.series.map(({ name }) => name) ?? []) },
    ],
    grid: [
      { ...sides, top: 40, bottom: '56%' },
      { ...sides, top: '56%', bottom: 40 },
    ],
    // The pointers' labels stand above their axes: below, they would cover the handles.
    xAxis: [
      {
        type: 'time',
        axisLabel: { formatter: '{HH}:{mm}' },
        axisPointer: handlePointer(POINTER, HANDLE, { margin: -30, formatter: ({ value }) => `${clock(value)}\n` }),
      },
      { type: 'time', gridIndex: 1, axisPointer: handlePointer(POINTER, HANDLE, { margin: -20 }) },
    ],
    yAxis: [{}, { gridIndex: 1, axisLabel: lower && { formatter: (tick: number) => String(tick + lower.base) } }],
    toolbox: { right: 8, bottom: MIDDLE, itemSize: 15, showTitle: false, feature: { dataZoom: { yAxisIndex: 'none' }, restore: {} } },
    dataZoom: [{ type: 'inside', xAxisIndex: 1, throttle: 50 }],
    tooltip: {
      triggerOn: 'none',
      confine: true,
      backgroundColor: 'rgba(245, 245, 245, 0.8)',
      borderWidth: 1,
      borderColor: '#ccc',
      padding: 6,
      textStyle: { color: '#000' },
      formatter: tooltipOf,
    },
    dataset: [...datasets, ...(lower ? [lower.dataset] : [])],
    series: [...series, ...(lower?.series ?? [])],
  };
}
