import { sumBy } from 'es-toolkit';

import { shorten } from '~/core/figure/shorten';
import { ChartCategoryColors } from '~/core/ui/colors';

import { emptyOption } from './emptyOption';
import { asMeasure, writeValue, type Measure } from './measure';
import type { ChartOption } from './useChart';

export interface Slice {
  name: string;
  value?: number | string | null;
  color?: string;
}

export interface Pie {
  slices: readonly Slice[];
  measure?: string | Measure;
  /** Under the total in the middle of the ring; a full pie without it. */
  total?: string;
  /** For the slices without a colour of their own, in turn. */
  colors?: readonly string[];
  /** Without it the pie stands alone in the middle. */
  legend?: boolean;
  /** A tap pulls a slice out; so it does for a pie without legend unless given. */
  selectable?: boolean;
  /** Only the slices, of this size and at this place, and deaf to touches: for a pie whose figures the screen writes itself. */
  still?: { radius: string | [inner: string, outer: string]; center?: [x: string, y: string] };
}

/** In a legend on the narrowest phones, over its font size. */
const LONGEST_NAME = 6.5;

/** The pie on the left, its slices with their shares on the right. */
export function pieOption(pie: Pie | null | undefined): ChartOption {
  const measure = asMeasure(pie?.measure);
  const slices = (pie?.slices ?? []).map(slice => ({ ...slice, value: Number(slice.value) || 0 }));
  const sum = sumBy(slices, slice => slice.value);
  if (!pie || sum === 0) return emptyOption();
  const { colors = ChartCategoryColors, legend = true, selectable = !legend } = pie;
  const share = (value: number) => `${((value / sum) * 100).toFixed(legend ? 1 : 2)}%`;
  const text = Object.fromEntries(slices.map(({ name, value }) => [name, `${shorten(name, LONGEST_NAME)}  ${share(value)}`]));
  const tooltip = {
    trigger: 'item',
    formatter: ({ name, value }: { name: string; value: number }) => `${name}\n${writeValue(value, measure)} (${share(value)})`,
  };
  const series = {
    type: 'pie',
    radius: pie.total ? ['58%', '80%'] : '80%',
    label: { show: false },
    ...(selectable && { selectedMode: 'single', selectedOffset: 5, emphasis: { scale: false } }),
    itemStyle: { borderColor: '#FFFFFF', borderWidth: 1 },
    data: slices.map(({ color, ...slice }, at) => ({ ...slice, itemStyle: { color: color ?? colors[at % colors.length] } })),
  };
  if (pie.still) return { series: { ...series, ...pie.still, silent: true, emphasis: { disabled: true } } };
  if (!legend) {
    return {
      tooltip: { ...tooltip, position: 'inside', padding: [0, 2] },
      series,
    };
  }
  return {
    title: pie.total ? { text: writeValue(sum, measure), subtext: pie.total, left: '29%', top: 'center', textAlign: 'center' } : undefined,
    legend: {
      type: 'scroll',
      orient: 'vertical',
      left: '60%',
      top: 'middle',
      height: slices.length > 6 ? 128 : undefined,
      itemWidth: 8,
      formatter: (name: string) => text[name] ?? name,
    },
    tooltip,
    series: { ...series, center: ['30%', '50%'] },
    media: [
      {
        query: { maxAspectRatio: 1.35 },
        option: {
          title: { left: '49%', top: '34%' },
          legend: { orient: 'horizontal', left: 'center', top: 'auto', bottom: 0, height: 'auto' },
          series: { center: ['50%', '43%'] },
        },
      },
    ],
  };
}
