import { range } from 'es-toolkit';

import type { Series } from './Series';

export const BLUE = '#027BDE';
export const RED = '#DE3202';
export const GREY = 'rgba(0, 0, 0, 0.45)';

/** The labels stand inside it. */
export const gridOf = (margins: { top: number; right?: number; bottom?: number }) => ({
  left: 0,
  right: 0,
  bottom: 0,
  ...margins,
  outerBoundsMode: 'same',
  outerBoundsContain: 'axisLabel',
});

export const axisTooltip = { trigger: 'axis' };

export const bareAxis = { axisLine: { show: false } };

export const valueAxisNamed = (name: string) => ({ type: 'value', name, nameGap: 10 });

export const lineLegend = (data: string[]) => ({ top: 0, right: 0, icon: 'rect', itemWidth: 12, itemHeight: 2, data });

export const MONTHS = range(1, 13);

export const monthAxis = { ...bareAxis, type: 'category', data: MONTHS.map(month => `${month}月`) };

export const monthBars = (data: readonly (number | null)[], name?: string) => ({
  type: 'bar',
  name,
  data,
  barMaxWidth: 8,
  itemStyle: { color: BLUE, borderRadius: [4, 4, 0, 0] },
});

/** "1月", "01", "2026-01", "202601" and "2026年1月" all name January; a label of another form names every month whose number it holds. */
function names(label: string, month: number) {
  const [, number] = /^(?:\d{4}[-/.年]?)?(\d\d?)月?$/.exec(label.trim()) ?? [];
  return number ? Number(number) === month : label.includes(String(month));
}

/** A series' figures from January to December; nothing if it has no labels. */
export function byMonth(series: Series | null | undefined) {
  const labels = series?.xaxis;
  if (!labels?.length) return undefined;
  return MONTHS.map(month => series?.yaxis?.[labels.findIndex(label => names(label, month))] ?? null);
}
