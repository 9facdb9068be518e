import type { UnknownAction } from '@reduxjs/toolkit';

import { call } from '~/core/api/call';
import type { Id } from '~/core/api/replyParts';
import { asNoticeError } from '~/core/errors/errorWording';
import { AuthSelector } from '~/core/login/auth';
import type { ReduxModule, RootState } from '~/core/store/AppStore';
import { AsyncSelectors, createAppAsyncThunk } from '~/core/store/asyncThunk';
import { resetReducer } from '~/core/store/resetReducer';
import { byId } from '~/core/tools/byId';
import { takeTurns } from '~/core/tools/takeTurns';

import {
  DefaultTreeviewName,
  describeDeviceNode,
  deviceInfo2Node,
  DeviceNodeType,
  getDeviceNodePath,
  type DeviceNode,
  type DeviceNodeInfo,
  type DeviceNodes,
  type DeviceRecord,
} from './deviceNode';
import { getDeviceTreeChildNodes, getDeviceTreeNode, getDeviceTreeRootNode } from './endpoints';

/** What is loaded of one tree. */
export interface Treeview {
  nodes: DeviceNodes;
  /** By entity id, the key of the entity's own node; never that of a group. */
  entity2Node: Record<string, string | undefined>;
  /** The keys of the top level; absent until it is loaded. */
  nodeIndexs?: string[];
}

interface HierarchyState {
  treeviews: Record<string, Treeview | undefined>;
}

declare module '~/core/store/AppStore' {
  interface RootState {
    _device: HierarchyState;
  }
}

/** What to load: an entity's node with its children, or the children of the node that `key` names, or else the top level. */
export interface HierarchyTarget {
  treeviewName: string;
  key?: string;
  entityId?: Id;
  className?: string;
}

interface Loaded {
  treeviewName: string;
  upsertNodes: DeviceNode[];
  updateNodes: (Pick<DeviceNode, 'key'> & Partial<DeviceNode>)[];
  indexes?: string[];
}

const keysOf = (nodes: readonly DeviceNode[]) => nodes.map(({ key }) => key);

/** Takes the service's nested records apart into nodes that name each other by key. */
function gather(loaded: Loaded) {
  const turn = takeTurns();
  const upsert = (record: DeviceRecord) => {
    const node = deviceInfo2Node(record);
    loaded.upsertNodes.push(node);
    if (record.parent) node.parent = upsert(record.parent).key;
    if (record.children) {
      const children = record.children.map(upsert);
      node.children = keysOf(children);
      for (const child of children) child.parent = node.key;
    }
    return node;
  };
  const link = async (parent: string, records: readonly DeviceRecord[]) => {
    const children: string[] = [];
    for (const record of records) {
      await turn();
      children.push(upsert(record).key);
    }
    loaded.updateNodes.push({ key: parent, children }, ...children.map(key => ({ key, parent })));
    await turn();
    return children;
  };
  return { upsert, link };
}

export const loadDeviceHierarchy = createAppAsyncThunk(
  'device/load-hierarchy',
  async ({ treeviewName, key, entityId, className }: HierarchyTarget, { getState, signal }) => {
    const state = getState();
    const userName = AuthSelector.isLogged(state) ? AuthSelector.user(state)?.userNo : undefined;
    if (!userName) throw asNoticeError('用户未登录');

    const { nodes, entity2Node } = DeviceSelector.treeview(state, treeviewName) ?? newTreeview();
    const loaded: Loaded = { treeviewName, upsertNodes: [], updateNodes: [] };
    const { upsert, link } = gather(loaded);
    const loadChildren = async (parent: string, parentNode: DeviceNodeInfo | DeviceRecord) =>
      link(parent, await call(getDeviceTreeChildNodes, { parentNode, userName }, { signal }));

    const isEntity = entityId !== undefined && className !== undefined;
    const known = nodes[(isEntity ? entity2Node[entityId] : key) ?? ''];
    if (known) {
      await loadChildren(known.key, describeDeviceNode(nodes, known));
    } else if (isEntity) {
      const record = await call(getDeviceTreeNode, { treeviewName, devId: entityId, className }, { signal });
      const missing = `Cant find device tree node of id ${entityId} className ${className} in treeview ${treeviewName}`;
      if (!record) throw asNoticeError(new Error(missing), '没有找到该设备');
      await loadChildren(upsert(record).key, record);
    } else if (key) {
      throw asNoticeError(new Error(`Cant find node ${key} in treeview ${treeviewName}`), '没有找到该设备');
    } else {
      const roots = await call(getDeviceTreeRootNode, { treeviewName, userName }, { signal });
      const top = roots.map(upsert);
      const [root] = top;
      // A single root would be but one more tap: what is below it is the top level.
      loaded.indexes = root && top.length === 1 ? (root.children ?? (await loadChildren(root.key, roots[0]!))) : keysOf(top);
    }
    return loaded;
  },
);

const newTreeview = (): Treeview => ({ nodes: byId(), entity2Node: byId() });

const initialState: HierarchyState = { treeviews: byId() };

/** On plain records: as drafts, the 20,000 devices of a large room would block the app. */
function withLoaded({ nodes: known, entity2Node: keys, nodeIndexs }: Treeview, { upsertNodes, updateNodes, indexes = nodeIndexs }: Loaded) {
  const nodes: Treeview['nodes'] = Object.assign(byId(), known);
  const entity2Node: Treeview['entity2Node'] = Object.assign(byId(), keys);
  for (const node of upsertNodes) {
    const { parent, children } = nodes[node.key] ?? {};
    nodes[node.key] = { ...node, parent: node.parent ?? parent, children: node.children ?? children };
    if (node.type === DeviceNodeType.NORMAL) entity2Node[node.entityId] = node.key;
  }
  for (const change of updateNodes) {
    const node = nodes[change.key];
    if (node) nodes[change.key] = { ...node, ...change };
  }
  return { nodes, entity2Node, nodeIndexs: indexes };
}

function reducer(state = initialState, action: UnknownAction): HierarchyState {
  if (!loadDeviceHierarchy.fulfilled.match(action)) return state;
  const { treeviewName } = action.payload;
  const treeview = withLoaded(state.treeviews[treeviewName] ?? newTreeview(), action.payload);
  return { treeviews: Object.assign(byId<Treeview | undefined>(), state.treeviews, { [treeviewName]: treeview }) };
}

/** The device trees, as far as the signed-in user has opened them. */
export const deviceHierarchyModule: ReduxModule = { namespace: '_device', reducer: resetReducer(reducer), ofUser: true };

type State = Pick<RootState, '_device'>;
type LoadingState = State & Pick<RootState, 'async2'>;

/** The first group below the node whose children are not loaded; entities are not looked into. */
function findClosedGroup(nodes: DeviceNodes, { children = [] }: DeviceNode) {
  const queue = new Set(children);
  // The set grows while the loop goes through it.
  for (const key of queue) {
    const node = nodes[key];
    if (!node || node.type === DeviceNodeType.NORMAL) continue;
    if (!node.children) return key;
    for (const child of node.children) queue.add(child);
  }
  return undefined;
}

const isSameTarget = (one: HierarchyTarget, other: HierarchyTarget) =>
  (['treeviewName', 'key', 'entityId'] as const).every(field => String(one[field]) === String(other[field]));

export const DeviceSelector = {
  root: ({ _device }: State) => _device,
  treeview: ({ _device }: State, treeviewName = DefaultTreeviewName) => _device.treeviews[treeviewName],
  node: (state: State, treeviewName: string, key: string) => DeviceSelector.treeview(state, treeviewName)?.nodes[key],
  nodePath: (state: State, treeviewName: string, key: string) =>
    getDeviceNodePath(DeviceSelector.treeview(state, treeviewName)?.nodes ?? {}, key),

  /** Of which node the children must be loaded next to get to the last of these entities, each below the one before. */
  lackingNodeKey(state: State, treeviewName: string, entityIds: readonly Id[]) {
    const treeview = DeviceSelector.treeview(state, treeviewName);
    if (!treeview) return undefined;
    const { nodes, entity2Node } = treeview;
    let reached: DeviceNode | undefined;
    for (const id of entityIds) {
      const next = nodes[entity2Node[id] ?? ''];
      if (reached && !(next && next !== reached && getDeviceNodePath(nodes, next.key).includes(reached))) {
        return reached.children ? findClosedGroup(nodes, reached) : reached.key;
      }
      reached = next;
    }
    return undefined;
  },

  isLoadingDeviceHierarchy: (target: HierarchyTarget) => (state: LoadingState) =>
    AsyncSelectors.isActionPending<HierarchyTarget>(state, loadDeviceHierarchy, pending => isSameTarget(pending, target)),
  isLoadingDevicePath: (treeviewName: string, entityIds: readonly Id[]) => (state: LoadingState) => {
    const key = DeviceSelector.lackingNodeKey(state, treeviewName, entityIds);
    return key !== undefined && DeviceSelector.isLoadingDeviceHierarchy({ treeviewName, key })(state);
  },
};
