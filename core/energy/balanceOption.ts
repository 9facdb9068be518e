import { z } from 'zod';

import { Label, listOf, Shown } from '~/core/api/replyParts';
import { emptyOption } from '~/core/chart/emptyOption';
import { flowOption } from '~/core/chart/flowOption';
import { treeHeight, treeOption, type TreeItem } from '~/core/chart/treeOption';
import { shareOf } from '~/core/figure/arithmetic';
import { formatFigure, roundFigure } from '~/core/figure/formatFigure';

const Consumer: z.ZodType<TreeItem> = z
  .object({ name: Label, power: Shown, children: z.lazy(() => z.array(Consumer).nullish()) })
  .transform(({ power, ...item }) => ({ ...item, value: power }));

const Loads = z.object({
  nodes: z.array(z.object({ name: Label, value: Shown })),
  links: listOf(z.object({ source: Label, target: Label, value: Shown })),
});

/** The `result` of a balance: a flow of loads, or a tree of consumers. */
export const BalanceResult = z.union([Loads, Consumer]).nullish();
export type BalanceResult = z.infer<typeof BalanceResult>;

export interface BalanceLook {
  /** Of the tree's figures. */
  unit?: string;
  /** Stands between an item's figure and its share. */
  beforeShare?: string;
  symbolSize?: number;
  roam?: boolean;
}

/** An item's share of its parent in whole percent, cut; none of a parent without use. */
const handlePowerPercent = (item: TreeItem, parent?: TreeItem) =>
  roundFigure(shareOf(item.value, parent?.value), { decimals: 0, rounding: 'cut' });

/** By the form of the reply, so that a tree stays a tree while the flow that replaces it loads. */
export function balanceOption(balance: BalanceResult, { unit = '', beforeShare = '', ...look }: BalanceLook) {
  if (balance && 'nodes' in balance) {
    const label = ({ name, value }: { name: string; value: unknown }) => `${name},${formatFigure(value, { unit: 'kW' })}`;
    return flowOption({ ...balance, label, colors: ['#1f77b4'], measure: { unit: 'kW', exact: true } });
  }
  if (!balance?.name) return emptyOption();
  const label = (item: TreeItem, parent?: TreeItem) => {
    const percent = handlePowerPercent(item, parent);
    return `${item.name},${formatFigure(item.value, { unit })}${beforeShare}${percent ? `${percent}%` : ''}`;
  };
  return treeOption({ root: balance, label, ...look });
}

/** What a balance needs to be read; a flow fits anywhere. */
export const balanceHeight = (balance: BalanceResult) => (balance && !('nodes' in balance) ? treeHeight(balance) : undefined);
