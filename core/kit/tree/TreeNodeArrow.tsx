/*
 * Draws a tree row's arrow as one of two themed icons; with `expanded` left out it shows the
 * collapsed one.
 */
import { memo } from 'react';

import { ThemedIcon, type BrandColor } from '../Icon';

export interface TreeNodeArrowProps {
  expanded?: boolean;
  color?: BrandColor;
}

export const TreeNodeArrow = memo(({ expanded, color }: TreeNodeArrowProps) => (
  <ThemedIcon name={expanded ? 'tree_node_arrow_icon_expanded' : 'tree_node_arrow_icon_collapsed'} color={color} />
));
