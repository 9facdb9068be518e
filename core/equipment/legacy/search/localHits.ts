/*
 * Walks the tree source from its top level down, links each node to the one above it, and keeps
 * those that have a match.
 */
import type { TreeDataSource } from '~/core/tree/dataSource';
import { flattenTree } from '~/core/tree/flattenTree';
import type { MatchRange } from '~/core/tree/pinyinMatch';

import type { LegacyDeviceTreeNode } from '../slice';

type MatchedNode = LegacyDeviceTreeNode & { matched?: MatchRange };

/**
 * Partial, since the source may give no node for a key.
 */
export interface LocalHit extends Partial<MatchedNode> {
  key: string;
  /**
   * Linked before the filter runs, so it also leads through nodes that do not match.
   */
  parent?: LocalHit;
}

/** The nodes whose names match, each before those below it. */
export const localHitsIn = (source: TreeDataSource<string, MatchedNode> | undefined) =>
  flattenTree<string, LocalHit>(
    source?.nextIdentifies(),
    key => source?.nextIdentifies(key),
    (key, _level, parent) => ({ ...source?.get(key), key, parent }),
  ).filter(({ matched }) => matched);

/** The nearest first. */
export const namesAbove = ({ parent }: LocalHit): (string | undefined)[] => (parent ? [parent.name, ...namesAbove(parent)] : []);
