import dayjs from 'dayjs';
import { range } from 'es-toolkit';

import { readFigure } from '~/core/figure/readFigure';
import { ChartCategoryColors } from '~/core/ui/colors';

import {
  axisTooltip,
  bareAxis,
  BLUE,
  byMonth,
  GREY,
  gridOf,
  lineLegend,
  monthAxis,
  monthBars,
  MONTHS,
  RED,
  valueAxisNamed,
} from '../chartPieces';
import type { BasicElectricityFeeData, BasicElectricityNeedData } from './endpoints';

/** From so many kWh for each kVA in a month, the demand charge is billed at 90 %. */
export const DISCOUNT_THRESHOLD = 260;

const guideLine = { type: 'line', symbol: 'none', tooltip: { show: false } };
const dotted = (color: string) => ({ ...guideLine, color, lineStyle: { type: 'dotted' } });

/** Each day's highest demand, below the contract's capacity and the threshold between the two ways to pay. */
export function capacityDemandOption({ need, maxneedofday }: BasicElectricityNeedData) {
  if (!need?.length) return undefined;
  const days = need.flatMap(row => {
    const first = dayjs(row.tjmonth).startOf('month');
    const [capacity, threshold] = [row.capacity, row.maxvalue].map(readFigure);
    const difference = capacity === undefined || threshold === undefined ? undefined : threshold - capacity;
    return range(first.daysInMonth() || 0).map(at => ({
      date: first.add(at, 'day').format('YYYY-MM-DD'),
      capacity,
      threshold,
      difference,
    }));
  });
  const daily = (field: 'capacity' | 'threshold' | 'difference') => days.map(day => [day.date, day[field] ?? null]);
  const demand = (maxneedofday?.yaxis ?? []).map(peak => [`${peak.date} ${peak.time}`, peak.need]);
  const highest = Math.ceil(Math.max(0, ...days.flatMap(({ capacity = 0, threshold = 0 }) => [capacity, threshold])));
  return {
    grid: gridOf({ top: 26, right: 30, bottom: 10 }),
    legend: lineLegend(['需量']),
    tooltip: axisTooltip,
    xAxis: { ...bareAxis, type: 'time', axisLabel: { formatter: '{d}' } },
    yAxis: { ...valueAxisNamed('(kW)'), max: highest || undefined },
    series: [
      { ...dotted('#025ADE'), name: '合同容量', data: daily('capacity'), stack: 'cap' },
      {
        ...guideLine,
        name: '容量差',
        data: daily('difference'),
        stack: 'cap',
        stackStrategy: 'positive',
        lineStyle: { opacity: 0 },
        areaStyle: { color: BLUE, opacity: 0.1 },
      },
      {
        ...dotted(RED),
        name: '最大需量阈值',
        data: daily('threshold'),
        areaStyle: { color: '#FA8C16', opacity: 0.1 },
        endLabel: { show: true, align: 'right', offset: [-10, 16], color: RED, fontSize: 10 },
      },
      {
        type: 'line',
        name: '需量',
        color: '#5EB627',
        showSymbol: demand.length === 1, // a month's first day makes no line
        data: demand,
      },
    ],
  };
}

export type TimeShare = NonNullable<NonNullable<BasicElectricityNeedData['maxneedtime']>['yaxis']>[number];

/** A ring of all shares, beside a legend of those that are `listed`. */
export function timeDistributionOption({ shares, listed }: Record<'shares' | 'listed', readonly TimeShare[]>) {
  if (!shares.length) return undefined;
  return {
    color: ChartCategoryColors,
    legend: {
      data: listed.map(({ time }) => time),
      formatter: (name: string) => `${name}   ${shares.find(({ time }) => time === name)?.value ?? ''}`,
      orient: 'vertical',
      right: 10,
      top: 'middle',
      padding: 0,
      itemWidth: 10,
      itemHeight: 10,
      itemGap: 14,
      textStyle: { color: 'rgba(0, 0, 0, 0.65)', fontSize: 12 },
    },
    series: [
      {
        type: 'pie',
        radius: ['30%', '80%'],
        center: ['25%', '50%'],
        itemStyle: { borderColor: '#FFFFFF', borderWidth: 2 },
        label: { show: false },
        data: shares.map(({ time, value }) => ({ name: time, value: Number.parseFloat(value.replace('%', '')) || 0 })),
      },
    ],
  };
}

export function historyPerKvaeOption(perKva: BasicElectricityFeeData['perkvaepower']) {
  const values = byMonth(perKva)?.map(value => value ?? 0);
  if (!values) return undefined;
  return {
    grid: gridOf({ top: 26, right: 24 }),
    legend: { top: 0, right: 0, itemWidth: 10, itemHeight: 6, textStyle: { fontSize: 10 } },
    tooltip: axisTooltip,
    xAxis: monthAxis,
    yAxis: valueAxisNamed('kw·h'),
    series: [
      monthBars(values, '每千伏安用电量'),
      {
        ...dotted(RED),
        name: '折扣阈值',
        data: MONTHS.map(() => DISCOUNT_THRESHOLD),
        itemStyle: { opacity: 0 },
        endLabel: { show: true, formatter: String(DISCOUNT_THRESHOLD), color: GREY, fontSize: 10, opacity: 1 },
      },
    ],
  };
}
