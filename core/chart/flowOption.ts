import { uniqBy } from 'es-toolkit';

import { readFigure } from '~/core/figure/readFigure';
import { ChartLineColors } from '~/core/ui/colors';

import { emptyOption } from './emptyOption';
import { asMeasure, writeValue, type Measure } from './measure';
import type { ChartOption } from './useChart';

export interface Flow {
  nodes: readonly { name: string; value?: number | string | null }[];
  links: readonly { source: string; target: string; value?: number | string | null }[];
  measure?: string | Measure;
  /** The whole text of a node, in place of its name above its figure. */
  label?: (node: { name: string; value: unknown }) => string;
  /** For the nodes, in turn. */
  colors?: readonly string[];
}

/** The renderer throws at a link that closes a ring, so such a link is left out, like one without a figure or a node. */
function drawableLinks({ nodes, links }: Flow) {
  const targets = new Map(nodes.map(({ name }) => [name, new Set<string>()]));
  const leads = (from: string, to: string) => {
    const reached = new Set([from]);
    for (const name of reached) targets.get(name)?.forEach(next => reached.add(next));
    return reached.has(to);
  };
  return links.flatMap(({ source, target, value: given }) => {
    const value = readFigure(given);
    if (value === undefined || !targets.has(source) || !targets.has(target) || leads(target, source)) return [];
    targets.get(source)?.add(target);
    return [{ source, target, value }];
  });
}

/** Where the flow ends there is no room to the right. */
const AT_THE_END = { position: 'left', align: 'right' };
/** So the node before shares its gap with that label, and breaks its own into lines. */
const BETWEEN = { width: 58, overflow: 'break', lineHeight: 12 };

/** How much goes from where to where, from left to right. */
export function flowOption(flow: Flow | null | undefined): ChartOption {
  if (!flow?.nodes.length) return emptyOption();
  const measure = asMeasure(flow.measure);
  const { colors = ChartLineColors, label = ({ name, value }) => `${name}\n${writeValue(value, measure)}` } = flow;
  const links = drawableLinks(flow);
  // Where nothing flows, no node has a height.
  if (!links.some(link => link.value > 0)) return emptyOption();
  const sources = new Set(links.map(link => link.source));
  const targets = new Set(links.map(link => link.target));
  const labelOf = (name: string) => (sources.has(name) ? (targets.has(name) ? BETWEEN : undefined) : AT_THE_END);
  const nodes = uniqBy(flow.nodes, node => node.name).map(({ name, value }) => ({ name, value: readFigure(value) }));
  return {
    tooltip: { trigger: 'item', valueFormatter: (value: unknown) => writeValue(value, measure) },
    series: {
      type: 'sankey',
      left: 8,
      right: 8,
      top: 12,
      bottom: 12,
      nodeWidth: 10,
      // Together the gaps must leave the nodes some of the height.
      nodeGap: Math.min(14, 200 / nodes.length),
      links,
      lineStyle: { color: 'source', curveness: 0.5, opacity: 0.25 },
      label: {
        fontSize: 10,
        color: 'rgba(0, 0, 0, 0.7)',
        formatter: ({ name, value, data }: { name: string; value: number; data: { value?: number } }) =>
          label({ name, value: data.value ?? value }),
      },
      data: nodes.map((node, at) => ({
        ...node,
        itemStyle: { color: colors[at % colors.length] },
        label: labelOf(node.name),
      })),
    },
  };
}
