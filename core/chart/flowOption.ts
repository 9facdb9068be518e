import { ChartLineColors } from '~/core/ui/colors';

import { emptyOption } from './emptyOption';
import { asMeasure, writeValue, type Measure } from './measure';
import type { ChartOption } from './useChart';

export interface Flow {
  nodes: readonly { name: string; value?: number | string | null }[];
  links: readonly { source: string; target: string; value: number }[];
  measure?: string | Measure;
}

/** How much goes from where to where, from left to right. */
export function flowOption(flow: Flow | null | undefined): ChartOption {
  if (!flow?.nodes.length) return emptyOption();
  const measure = asMeasure(flow.measure);
  const sources = new Set(flow.links.map(link => link.source));
  return {
    tooltip: { trigger: 'item', valueFormatter: (value: unknown) => writeValue(value, measure) },
    series: {
      type: 'sankey',
      left: 8,
      right: 8,
      top: 12,
      bottom: 12,
      nodeWidth: 10,
      nodeGap: 14,
      links: flow.links,
      lineStyle: { color: 'source', curveness: 0.5, opacity: 0.25 },
      label: {
        fontSize: 10,
        color: 'rgba(0, 0, 0, 0.7)',
        formatter: ({ name, value }: { name: string; value: number }) => `${name}\n${writeValue(value, measure)}`,
      },
      // Where the flow ends there is no room to the right.
      data: flow.nodes.map((node, at) => ({
        ...node,
        itemStyle: { color: ChartLineColors[at % ChartLineColors.length] },
        label: sources.has(node.name) ? undefined : { position: 'left', align: 'right' },
      })),
    },
  };
}
