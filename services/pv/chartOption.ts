import type { ChartOption } from '~/core/chart/useChart';
import { readFigure } from '~/core/figure/readFigure';

const GREEN = 'rgb(67,205,126)';

export const POWER = { type: 'line', valueName: '功率(kW)', color: 'rgb(249,211,46)' } as const;
export const ENERGY = { type: 'bar', valueName: '电量(kWh)', color: 'rgb(0,145,210)' } as const;

interface Chart {
  type: 'line' | 'bar';
  /** Of the first series. */
  color: string;
  valueName: string;
  categoryName?: string;
  categories: readonly string[];
  /** By their names. */
  series: Record<string, readonly unknown[]>;
  horizontal?: boolean;
  grid?: Partial<Record<'right' | 'top' | 'bottom', string>>;
}

const axisLabel = { fontSize: 10, color: '#767676' };

/** Both axes carry their names, and figures stand as they came. What is no figure leaves a gap. */
export function chartOption({ type, color, valueName, categoryName, categories, series, horizontal, grid }: Chart): ChartOption {
  const names = Object.keys(series);
  const category = {
    type: 'category',
    name: categoryName,
    nameGap: 6,
    data: categories,
    boundaryGap: true,
    axisLabel: horizontal ? { ...axisLabel, interval: 0, width: 140, overflow: 'truncate' } : axisLabel,
  };
  const value = { type: 'value', name: valueName, nameGap: 10, splitNumber: 3, axisLabel };
  return {
    color: [color, GREEN],
    grid: { left: '3%', right: '4%', top: '5%', bottom: '5%', ...grid, outerBoundsMode: 'same' },
    legend: { show: names.length > 1, top: 0 },
    tooltip: { trigger: 'axis', axisPointer: { type: 'shadow' } },
    xAxis: horizontal ? { ...value, nameLocation: 'middle', nameGap: 24 } : category,
    yAxis: horizontal ? category : value,
    series: Object.entries(series).map(([name, values]) => ({
      type,
      name,
      data: values.map(one => readFigure(one) ?? null),
      ...(type === 'line' ? { showSymbol: false } : { barMaxWidth: categories.length > 4 ? 12 : 32 }),
    })),
  };
}
