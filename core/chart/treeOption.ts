import { sumBy } from 'es-toolkit';

import { DefaultLightColors } from '~/core/ui/colors';

import { emptyOption } from './emptyOption';
import { asMeasure, writeValue, type Measure } from './measure';
import { overLines } from './overLines';
import type { ChartOption } from './useChart';

export interface TreeItem {
  name: string;
  value?: number | string | null;
  children?: readonly TreeItem[] | null;
}

export interface TreeChart {
  root: TreeItem;
  measure?: string | Measure;
  /** Behind the figure, such as the item's share of its parent. */
  note?: (item: TreeItem, parent?: TreeItem) => string;
  /** The whole text of an item and of its tooltip, in place of name, figure and note. */
  label?: (item: TreeItem, parent?: TreeItem) => string;
  symbolSize?: number;
  /** The tree can be dragged and zoomed. */
  roam?: boolean;
}

const FONT = 9;

/** Roughly, of its longest line: Chinese letters are square, all others narrower. */
const widthOf = (text: string) => FONT * Math.max(...text.split('\n').map(line => sumBy([...line], letter => (letter > '\xff' ? 1 : 0.6))));

// A function, since braces in a text would be read as a template.
const formatter = ({ data }: { data: { text: string } }) => data.text;

/** From the root on the left to the leaves on the right; a tap folds a branch. */
export function treeOption(tree: TreeChart | null | undefined): ChartOption {
  if (!tree) return emptyOption();
  const measure = asMeasure(tree.measure);
  const {
    label = (item, parent) => `${item.name}\n${[writeValue(item.value, measure), tree.note?.(item, parent)].filter(Boolean).join(', ')}`,
    symbolSize = 7,
    roam = false,
  } = tree;
  const leafWidths = (item: TreeItem, parent?: TreeItem): number[] =>
    item.children?.length ? item.children.flatMap(child => leafWidths(child, item)) : [widthOf(label(item, parent))];
  const draw = (item: TreeItem, parent?: TreeItem): object => ({
    name: item.name,
    value: item.value,
    text: label(item, parent),
    children: item.children?.map(child => draw(child, item)),
  });
  return {
    tooltip: { trigger: 'item', formatter },
    series: {
      type: 'tree',
      data: [draw(tree.root)],
      left: widthOf(label(tree.root)) / 2 + 2,
      right: Math.min(Math.max(...leafWidths(tree.root)) + 10, 170),
      top: 8,
      bottom: 12,
      symbol: 'circle',
      symbolSize,
      roam,
      itemStyle: { color: DefaultLightColors.brand, borderWidth: 0 },
      lineStyle: { color: '#B5D9F8', width: 1 },
      label: { ...overLines, formatter, position: 'bottom', align: 'center', fontSize: FONT, lineHeight: 12, color: 'rgba(0, 0, 0, 0.65)' },
      leaves: { label: { position: 'right', align: 'left', verticalAlign: 'middle' } },
      expandAndCollapse: true,
      initialTreeDepth: -1,
    },
  };
}
