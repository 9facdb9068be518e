import { createSelector } from '@reduxjs/toolkit';

import type { Id } from '~/core/api/replyParts';
import type { RootState } from '~/core/store/AppStore';
import { ownOrgNo } from '~/core/store/resource/archive';
import { GeneralDataSource, MatchedDataSource } from '~/core/tree/dataSource';

import type { BayFilter } from './endpoints';
import type { LegacyDeviceTreeNode } from './slice';

export const selectTreeTable = ({ device }: RootState, treeViewName: string) => device.tree[treeViewName]?.table;

/** The keys of the top level of the user's organisation; absent until it is loaded. */
export const selectTreeRootKeys = (state: RootState, treeViewName: string) => state.device.tree[treeViewName]?.index[ownOrgNo(state) ?? ''];

/** A device may stand at several places: the one stored first counts. */
export function findNodePath(state: RootState, treeViewName: string, deviceId: Id, strict = false) {
  const table = selectTreeTable(state, treeViewName) ?? {};
  const tops = strict ? (selectTreeRootKeys(state, treeViewName) ?? []) : undefined;
  for (const start of Object.keys(table).filter(key => key.endsWith(`_${deviceId}`))) {
    const path = new Set<LegacyDeviceTreeNode>();
    // A node that the service puts below itself ends the way up.
    for (let key = start, node = table[key]; node && !path.has(node); key = node.parentId ?? '', node = table[key]) {
      path.add(node);
      if (tops?.includes(key)) return [...path].reverse();
    }
    if (!tops) return [...path].reverse();
  }
  return undefined;
}

export type RootBayFilter = Pick<BayFilter, 'from' | 'orgNo'>;

export const findRootBay = ({ device }: RootState, { from, orgNo }: RootBayFilter) =>
  Object.values(device.bay).find(
    ({ root, subburo, pathId = '' }) => root && (!orgNo || subburo === orgNo) && (!from || pathId.split('\\').includes(String(from))),
  );

interface Shown {
  treeViewName: string;
  matchText?: string;
}

/** Each list that shows a tree makes one of its own. With a text, the source holds the branches that lead to a match. */
export const createDeviceTreeDataSourceSelector = () =>
  createSelector(
    [
      (state: RootState, { treeViewName }: Shown) => selectTreeTable(state, treeViewName),
      (state: RootState, { treeViewName }: Shown) => selectTreeRootKeys(state, treeViewName),
      (_: RootState, { matchText }: Shown) => matchText,
    ],
    (table, rootKeys, matchText) => {
      const source = table && rootKeys && GeneralDataSource.of(table, rootKeys);
      return source && matchText ? new MatchedDataSource(source, matchText) : source;
    },
  );
