import { createAction, createReducer } from '@reduxjs/toolkit';

import type { Id } from '~/core/api/replyParts';
import { rowCountOf } from '~/core/api/rowCount';
import { byId } from '~/core/tools/byId';

import type { BayRecord, DeviceHit, FactoryStationInfo, LoadedNode } from './endpoints';

/** A node as the store holds it: `parentId` and `children` are keys. */
export interface LegacyDeviceTreeNode extends Omit<LoadedNode, 'children'> {
  parentId?: string;
  /** Absent until they are loaded. */
  children?: string[];
}

export interface LegacyTreeview {
  table: Record<string, LegacyDeviceTreeNode | undefined>;
  /** By organisation, the keys of its top level. */
  index: Record<string, string[] | undefined>;
}

interface DeviceState {
  tree: Record<string, LegacyTreeview | undefined>;
  /** The hits for `text`, as far as their pages are loaded. Null keeps the place of one that can't be used. */
  search: { list: (DeviceHit | null)[]; text?: string; completed?: boolean; pending?: boolean };
  history: { search: string[] };
  bay: Record<Id, BayRecord>;
  factory: Record<Id, FactoryStationInfo>;
}

declare module '~/core/store/AppStore' {
  interface RootState {
    device: DeviceState;
  }
}

export const getNodeId = ({ viewId, deviceId }: Pick<LoadedNode, 'viewId' | 'deviceId'>) =>
  typeof deviceId === 'number' ? `${viewId}_${deviceId}` : String(viewId);

const withMeta =
  <Meta, Payload>() =>
  (meta: Meta, payload: Payload) => ({ meta, payload });

export const nodesLoaded = createAction(
  'device/load',
  withMeta<{ treeViewName: string; parentId?: string; orgNo?: string }, LoadedNode[]>(),
);
export const baysLoaded = createAction<BayRecord[]>('device/bay');
export const factoriesLoaded = createAction<FactoryStationInfo[]>('device/factory');

/** A new text is searched once the typing rests; the same text again loads its next page. */
export const requestDeviceSearch = createAction<{ text?: string; limit?: number }>('device/search#request');
export const searchPending = createAction<boolean>('device/search#pending');
export const searchLoaded = createAction('device/search#success', withMeta<{ text?: string; start: number; limit: number }, DeviceHit[]>());

export const addSearchHistory = createAction<string>('device/history/search#add');
/** Without a text it removes all. */
export const removeSearchHistory = createAction<string | undefined>('device/history/search#remove');

/** What the reply does not tell of a node's parent and children stays as it is known. */
function insert(table: LegacyTreeview['table'], { children, ...node }: LoadedNode, parentId?: string): string {
  const key = getNodeId(node);
  const known = table[key];
  const stored = { ...node, parentId: parentId ?? known?.parentId, children: known?.children };
  table[key] = stored;
  if (children) stored.children = children.map(child => insert(table, child, key));
  return key;
}

const initialState: DeviceState = { tree: byId(), search: { list: [] }, history: { search: [] }, bay: byId(), factory: byId() };

export const deviceReducer = createReducer(initialState, builder =>
  builder
    .addCase(nodesLoaded, ({ tree }, { meta: { treeViewName, parentId, orgNo }, payload }) => {
      const { table, index } = (tree[treeViewName] ??= { table: byId(), index: byId() });
      const keys = payload.map(node => insert(table, node, parentId));
      const parent = parentId === undefined ? undefined : table[parentId];
      if (parent) parent.children = keys;
      if (orgNo) index[orgNo] = keys;
    })
    .addCase(baysLoaded, ({ bay }, { payload }) => payload.forEach(record => (bay[record.id] = record)))
    .addCase(factoriesLoaded, ({ factory }, { payload }) => payload.forEach(station => (factory[station.id] = station)))
    .addCase(searchPending, ({ search }, { payload }) => void (search.pending = payload))
    .addCase(searchLoaded, ({ search }, { meta: { text, start, limit }, payload: page }) => {
      const count = rowCountOf(page);
      const places = [...page, ...Array<null>(count - page.length).fill(null)];
      if (search.text === text) search.list.splice(start, limit, ...places);
      else search.list = places;
      search.completed = count < limit;
      search.text = text;
    })
    .addCase(addSearchHistory, ({ history }, { payload: text }) => {
      if (!history.search.includes(text)) history.search.push(text);
    })
    .addCase(removeSearchHistory, ({ history }, { payload: text }) => {
      history.search = text === undefined ? [] : history.search.filter(kept => kept !== text);
    }),
);
