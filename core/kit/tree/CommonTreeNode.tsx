import { useMemo } from 'react';

import { marked } from '../pieces';
import { useTheme } from '../ThemeProvider';
import type { TreeRowProps } from './PureTreeNode';
import { TreeNode, type TreeNodeProps } from './TreeNode';

type Shown = Omit<TreeRowProps, 'nodeKey' | 'expand' | 'select' | 'check' | 'load'>;

/** What a row shows for a property: the one given to it, else its node's. */
export const getTreeNodeProp = <D, Name extends keyof Shown>({ node, ...given }: TreeNodeProps<D>, name: Name): Shown[Name] =>
  name in given ? given[name] : (node as Shown | undefined)?.[name];

export interface CommonTreeNodeProps<D = unknown> extends TreeNodeProps<D> {
  /** The text whose first occurrence in the name stands out. */
  match?: string;
}

/** The row of a tree that is searched. */
export function CommonTreeNode<D>({ match, ...row }: CommonTreeNodeProps<D>) {
  const { brand_important: color } = useTheme();
  const name = getTreeNodeProp(row, 'name');
  // Nobody can read red on the blue of a selected row.
  const isOnBlue = row.directory && getTreeNodeProp(row, 'selected');
  const shown = useMemo(() => {
    const at = match && typeof name === 'string' ? name.indexOf(match) : -1;
    const style = isOnBlue ? ({ fontWeight: 'bold' } as const) : { color };
    return match && typeof name === 'string' && at >= 0 ? marked(name, [at, at + match.length - 1], style) : name;
  }, [match, name, color, isOnBlue]);
  return <TreeNode {...row} name={shown} />;
}
