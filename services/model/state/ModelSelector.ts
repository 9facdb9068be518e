import { createSelector } from '@reduxjs/toolkit';

import type { RootState } from '~/core/store/AppStore';

import { getEntityInitialKey, getEntityKey, getEntityName, RootNodeKey, type EntityRequest, type Id, type StoredNode } from '../vocabulary';

type ClassName = string | undefined;
type ContextId = Id | null | undefined;

const treeview = ({ model }: RootState, treeviewName: string) => model.treeviews[treeviewName];
const nodes = (state: RootState, treeviewName: string) => treeview(state, treeviewName)?.nodes;
const node = (state: RootState, treeviewName: string, id: string | undefined) =>
  id === undefined ? undefined : nodes(state, treeviewName)?.[id];
const nodesIndexs = (state: RootState, treeviewName: string) => treeview(state, treeviewName)?.nodesIndexs;

function rootNode(state: RootState, treeviewName: string) {
  const parentOf = (id: string | undefined) => node(state, treeviewName, id)?.parent;
  return node(state, treeviewName, parentOf(nodesIndexs(state, treeviewName)?.find(id => parentOf(id) !== undefined)));
}

/** From the top level down to this node. */
function path(state: RootState, treeviewName: string, id: string | undefined) {
  const top = nodesIndexs(state, treeviewName);
  const found: StoredNode[] = [];
  let at = node(state, treeviewName, id);
  // A node that the service puts below itself ends the way up.
  while (at && !found.includes(at)) {
    found.unshift(at);
    at = top?.includes(String(at.id)) ? undefined : node(state, treeviewName, at.parent);
  }
  return found;
}

/** The node that a level stands under; that of the top level is the root. */
const levelNode = (state: RootState, treeviewName: string, id: string | undefined) =>
  id === undefined ? rootNode(state, treeviewName) : node(state, treeviewName, id);

const entity = ({ model }: RootState, className: ClassName, entityId: Id | undefined) => model.entities[getEntityKey(className, entityId)];
const entityName = (state: RootState, className: ClassName, entityId: Id | undefined) => getEntityName(entity(state, className, entityId));

const treeviewNodeContext = ({ model }: RootState, id: ContextId) => model.treeviewNodeContexts[id ?? ''];

const copied = ({ model }: RootState) => model.clipboard.entity;

export const ModelSelector = {
  view: ({ model }: RootState, className: ClassName) => model.views[className ?? ''],
  isViewLoading: ({ model }: RootState, className: ClassName) => model.viewsAsyncState[className ?? '']?.loading ?? false,

  node,
  path,
  nodesIndexs,
  rootNode,
  levelNode,
  nodeAsyncState: (state: RootState, treeviewName: string, parent: string | undefined) =>
    treeview(state, treeviewName)?.nodesAsyncState[parent ?? RootNodeKey],

  entity,
  entityName,
  entityAsyncState: ({ model }: RootState, className: ClassName, entityId: Id | undefined) =>
    model.entitiesAsyncState[getEntityKey(className, entityId)],

  treeviewNodeContext,
  isTreeviewNodeContextLoading: ({ model }: RootState, id: ContextId) => model.treeviewNodeContextsAsyncState[id ?? '']?.loading ?? false,
  nodeContext: (state: RootState, treeviewName: string, id: string | undefined) =>
    treeviewNodeContext(state, levelNode(state, treeviewName, id)?.treeviewNodeId),

  /** The slot of starting values, while it serves this request. */
  entityInitial: ({ model: { entityInitial } }: RootState, request: EntityRequest) =>
    entityInitial?.key === getEntityInitialKey(request) ? entityInitial : undefined,

  copiedEntityDescriptor: createSelector(
    [copied, (state: RootState) => entityName(state, copied(state)?.className, copied(state)?.entityId)],
    (entry, name) => entry && { ...entry, name },
  ),
};
