import type { ChartOption } from '~/core/chart/useChart';
import { shareOf, sumOf } from '~/core/figure/arithmetic';
import { formatFigure } from '~/core/figure/formatFigure';
import { readFigure } from '~/core/figure/readFigure';
import { darkText, lightText } from '~/core/kit/colors';

import type { ItemUse } from './endpoints';

/** From the bottom up. */
const ITEMS = [
  { name: '生产用电', field: 'scyd', color: '#34da62' },
  { name: '办公用电', field: 'bgyd', color: '#00e9db' },
  { name: '生活用电', field: 'shyd', color: '#00c0e9' },
] as const;

const borderRadius = [0, 10, 10, 0];

/** Each item as its part of a grey bar that stands for all three. */
export function itemDetailOption(use: ItemUse): ChartOption {
  const rows = ITEMS.map(item => ({ ...item, value: readFigure(use[item.field]) ?? 0 }));
  const total = sumOf(rows.map(row => row.value)) ?? 0;
  const ofRow =
    (write: (row: (typeof rows)[number]) => string) =>
    ({ dataIndex }: { dataIndex: number }) =>
      rows[dataIndex] ? write(rows[dataIndex]) : '';
  const bar = { type: 'bar', stack: 'all' };
  return {
    grid: { left: 60, right: 56, top: 12, bottom: 0 },
    tooltip: { formatter: ofRow(({ name, value }) => `${name} ${value}kWh`) },
    xAxis: { type: 'value', show: false, max: total || 1 },
    yAxis: { type: 'category', data: rows.map(row => row.name), axisLabel: { fontSize: 12, color: darkText } },
    series: [
      {
        ...bar,
        barWidth: 20,
        barMaxWidth: 20,
        data: rows.map(({ value, color }) => ({ value, itemStyle: { color, borderRadius } })),
        // From the bar's start: above the middle of a short one it would reach into the names.
        label: {
          show: true,
          position: [2, -14],
          fontSize: 11,
          color: lightText,
          formatter: ofRow(({ value }) => (value ? `${value} kWh` : '')),
        },
      },
      {
        ...bar,
        barWidth: 15,
        data: rows.map(({ value }) => total - value),
        itemStyle: { color: '#E5E5E5', borderRadius },
        label: {
          show: true,
          position: 'right',
          color: darkText,
          formatter: ofRow(({ value }) => formatFigure(shareOf(value, total), { decimals: 2, unit: '%', missing: '' })),
        },
      },
    ],
  };
}
