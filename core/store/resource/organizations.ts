/*
 * Stores the organisation tree as flat nodes under keys made of type and id, linked by `parentId`
 * and `children`. A layer load fetches the nodes directly below one node; a path load fetches the
 * levels from a root towards a target. Each reducer first merges the load state and then the
 * nodes, changing the given state in place and keeping links that the reply does not cover.
 */
import { byId } from '~/core/tools/byId';

import { mergeRequestState, type RequestAction, type RequestState } from '../requestState';
import { loadPart, recordsIn, type Id } from './archive';

export interface OrganizationNode {
  id: Id;
  type: string;
  name?: string;
  /** The key of the node above. */
  parentId?: string;
  children?: string[];
}

interface OrganizationRecord {
  nodeId: Id;
  nodeType: string;
  nodeName?: string;
  /** Depth below the root, which has 0. */
  lvl: number;
  /** Whether the node itself lies on the path. */
  trunk?: boolean | number;
}

export const organizationState = {
  organization: { node: byId<OrganizationNode>(), load: byId<RequestState>() },
};

export const LOAD_ORGANIZATION_LAYER = 'LOAD_ORGANIZATION_LAYER';
export const LOAD_ORGANIZATION_PATH = 'LOAD_ORGANIZATION_PATH';

export const loadOrganizationLayer = (nodeId: Id, nodeType: string, name?: string) =>
  loadPart({ type: LOAD_ORGANIZATION_LAYER, node: { id: nodeId, type: nodeType, name } }, 'organization_single_layer', {
    nodeId,
    nodeType,
  });

export const loadOrganizationPath = (targetNodeId: Id, targetNodeType: string, rootNodeId: Id) =>
  loadPart(
    { type: LOAD_ORGANIZATION_PATH, targetId: targetNodeId, targetType: targetNodeType, rootId: rootNodeId },
    'getOrganizationPath',
    { targetNodeId, targetNodeType, rootNodeId },
  );

type State = typeof organizationState;

export function keepOrganizationLayer({ organization }: State, action: RequestAction & { node: OrganizationNode }) {
  const { node: nodes, load } = organization;
  const { node: parent, records } = action;
  const parentId = `${parent.type}_${parent.id}`;
  load[parentId] = mergeRequestState(action)(load[parentId]);
  if (!records) return;

  const children = recordsIn<OrganizationRecord>(records).map(({ nodeId: id, nodeType: type, nodeName: name }) => {
    const key = `${type}_${id}`;
    // Children found by an earlier load are kept, since a layer tells nothing about the level
    // below.
    nodes[key] = { id, name, type, parentId, children: nodes[key]?.children };
    return key;
  });
  const { id, type, name } = parent;
  const stored = nodes[parentId];
  // Stored fields win over those of the action, but the action's name fills in a missing or empty
  // one. The list of children is always the new one.
  nodes[parentId] = { id, type, ...stored, name: stored?.name || name, children };
}

interface PathAction extends RequestAction {
  targetId: Id;
  targetType: string;
  rootId: Id;
}

export function keepOrganizationPath({ organization }: State, action: PathAction) {
  const { node: nodes, load } = organization;
  // The root is part of the key, so loads of the same target from two roots keep separate states.
  const loadKey = `${action.targetType}_${action.targetId}_${action.rootId}`;
  load[loadKey] = mergeRequestState(action)(load[loadKey]);

  const path: { key: string; children: string[] }[] = [];
  // The position in `path` has to equal the level, so trunk nodes must arrive from the root down,
  // one per level. With A (0, trunk), B (1, trunk), C (1) and D (2), A gets B and C, and B gets D.
  for (const { nodeId: id, nodeType: type, nodeName: name, lvl, trunk } of recordsIn<OrganizationRecord>(action.records)) {
    const key = `${type}_${id}`;
    const parent = lvl ? path[lvl - 1] : undefined;
    parent?.children.push(key);
    // The root has no parent here, so a `parentId` it already has survives the spread.
    nodes[key] = { ...nodes[key], id, name, type, ...(parent && { parentId: parent.key }) };
    if (trunk) path.push({ key, children: [] });
  }
  // Only nodes on the trunk get a new list of children; the others keep theirs.
  for (const { key, children } of path) (nodes[key] as OrganizationNode).children = children;
}
