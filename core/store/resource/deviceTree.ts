/*
 * Loads the device tree piece by piece and stores it flat, with nodes linked by keys instead of
 * nested. Three loaders fetch the first level, the nodes of a device or the nodes below a node,
 * and all go through `loadNodes`. `keepTreeNodes` then writes the load state, the devices and
 * nodes, and last the list of keys that ties them together. It changes the given state in place.
 */
import { byId } from '~/core/tools/byId';

import { mergeRequestState, type RequestAction, type RequestState } from '../requestState';
import { loadPart, recordsIn, type ById, type Id } from './archive';
import type { Device } from './stations';

export interface DevTreeNode {
  viewId: Id;
  devId: Id;
  type?: Id;
  className?: string;
  leaf?: boolean;
  /** The key of the node above. */
  parentId?: string;
  children?: string[];
  treeName: string;
}

interface TreeRecord {
  name?: string;
  entityId: Id;
  treeviewNodeId: Id;
  className?: string;
  type?: Id;
  leaf?: boolean;
}

/** Which nodes are loaded: those below a node, those of a device, or else the first level. */
interface Which {
  treeName?: string;
  nodeId?: string;
  devId?: Id;
}

export const deviceTreeState = {
  devTree: { node: byId<DevTreeNode>(), load: byId<RequestState>(), root: byId<string[]>() },
};

export const DEV_TREE = 'DEV_TREE';

/**
 * One device can appear in several views, so both ids form the key: view 3 and device 12 give
 * `3_12`.
 */
const keyOf = (viewId: Id, devId: Id) => `${viewId}_${devId}`;
/**
 * A node key wins over the rest. Otherwise tree `main` with device 12 gives `main_12`, and without
 * any field the key is `def`.
 */
const loadKeyOf = ({ treeName = 'def', nodeId, devId }: Which) => nodeId ?? (devId === undefined ? treeName : `${treeName}_${devId}`);

/**
 * The path checked here ends in the same key under which `keepTreeNodes` stores the load state. If
 * the two differed, a running load would not be noticed.
 */
const loadNodes = (which: Which, param: object) =>
  loadPart({ type: DEV_TREE, ...which }, 'getDevTreeNodes', param, `devTree.load.${loadKeyOf(which)}`);

export const loadRootDevTreeNodes = (treeViewName?: string) => loadNodes({ treeName: treeViewName }, { treeViewName });

export const loadDevTreeNodesByDev = (devId: Id, className: string, treeViewName?: string) =>
  loadNodes({ devId, treeName: treeViewName }, { devId, className, treeViewName });

export const loadDevTreeNodesByParent = (
  { viewId, devId, type, className }: Pick<DevTreeNode, 'viewId' | 'devId' | 'type' | 'className'>,
  treeViewName?: string,
) => {
  // The server wants a whole node, but reads only what identifies it.
  const placeholder = { id: '1', name: '1', expended: true, leaf: false };
  const parentNode = { ...placeholder, treeviewNodeId: viewId, entityId: devId, type, className };
  return loadNodes({ nodeId: keyOf(viewId, devId), treeName: treeViewName }, { parentNode, treeViewName });
};

export function keepTreeNodes(state: typeof deviceTreeState & { dev: ById<Device> }, action: RequestAction & Which) {
  // The default must equal the one in `loadKeyOf`, or the nodes and their load state would be
  // filed under different trees.
  const { treeName = 'def', nodeId, devId, records } = action;
  const { node: nodes, load, root } = state.devTree;
  const loadKey = loadKeyOf(action);
  load[loadKey] = mergeRequestState(action)(load[loadKey]);
  if (!records) return;

  const keys = recordsIn<TreeRecord>(records).map(({ name, entityId, treeviewNodeId: viewId, className, type, leaf }) => {
    const key = keyOf(viewId, entityId);
    // Puts the view last without repeating it: `[3, 5]` with view 3 becomes `[5, 3]`.
    const views = [...(state.dev[entityId]?.views ?? []).filter(view => view !== viewId), viewId];
    state.dev[entityId] = { devId: entityId, name, className, views };
    // Keeps the links already known, so loading a level again does not lose the levels below it,
    // and a load without a parent node does not erase the parent.
    const { parentId, children } = nodes[key] ?? {};
    nodes[key] = { viewId, type, parentId: nodeId ?? parentId, leaf, children, devId: entityId, treeName, className };
    return key;
  });
  // The new keys replace the parent's whole list of children. Nodes loaded for a device go into
  // neither this list nor the first level.
  if (nodeId !== undefined) nodes[nodeId] = { ...(nodes[nodeId] as DevTreeNode), children: keys };
  else if (devId === undefined) root[treeName] = keys;
}
