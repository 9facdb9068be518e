import { call } from '~/core/api/call';

import {
  getContextMenus,
  getEntity,
  getInitialEntity,
  getInitialEntityForModify,
  getInitialEntityForPaste,
  getModelView,
  type ContextMenu,
} from '../endpoints';
import { getEntityInitialKey, type EntityRequest, type Id, type TreeviewNodeContext, type ValueMap } from '../vocabulary';
import { contextLoad, entityLoad, initialLoad, userNoOf, viewLoad } from './actions';
import { ModelSelector } from './ModelSelector';

export const loadModelView = (className: string) =>
  viewLoad.run(
    { className },
    { request: () => call(getModelView, { className }), isRunning: state => ModelSelector.isViewLoading(state, className) },
  );

export const loadModelEntity = ({ className, entityId }: EntityRequest) =>
  entityLoad.run(
    { className, entityId },
    {
      request: () => call(getEntity, { className, devId: entityId }),
      isRunning: state => ModelSelector.entityAsyncState(state, className, entityId)?.loading,
    },
  );

const unfold = (menus: readonly ContextMenu[]): ContextMenu[] => menus.flatMap(menu => [menu, ...unfold(menu.childMenus ?? [])]);

function contextOf(menus: readonly ContextMenu[]): TreeviewNodeContext {
  const entries = unfold(menus);
  const ofType = (type: string) => entries.filter(({ contextmenuType }) => contextmenuType === type);
  const offers = (type: string) => ofType(type).length > 0 || undefined;
  return {
    readEnabled: offers('ViewDevice'),
    modifyEnabled: offers('ModifyDevice'),
    removeEnabled: offers('RemoveDevice'),
    addibleSubClasses: ofType('CreateDevice').map(({ className, contextmenuName }) => ({
      className: className ?? '',
      name: (contextmenuName ?? '').replace('新增', ''),
    })),
  };
}

export const loadTreeviewNodeContext = (treeviewNodeId: Id) =>
  contextLoad.run(
    { treeviewNodeId },
    {
      request: async state => contextOf((await call(getContextMenus, { treeviewNodeId, userName: userNoOf(state) })) ?? []),
      isRunning: state => ModelSelector.isTreeviewNodeContextLoading(state, treeviewNodeId),
    },
  );

/** A loader of the values that an edit starts from. */
const initialisation = (ask: (request: EntityRequest, userName: string) => Promise<ValueMap | null>) => (request: EntityRequest) =>
  initialLoad.run(
    { key: getEntityInitialKey(request) },
    {
      request: state => ask(request, userNoOf(state)),
      isRunning: state => ModelSelector.entityInitial(state, request)?.asnycState?.loading,
      isOvertaken: state => !ModelSelector.entityInitial(state, request),
    },
  );

export const initialModelEntity = initialisation(({ className, parentId, parentClassName }, userName) =>
  call(getInitialEntity, { className, parentId, parentClassName, userName }),
);

export const initialModelEntityModify = initialisation(({ className, entityId }, userName) =>
  call(getInitialEntityForModify, { className, devId: entityId, userName }),
);

export const initialModelEntityPaste = initialisation(({ className, sourceEntityId, parentId, parentClassName }, userName) =>
  call(getInitialEntityForPaste, {
    copyFromId: sourceEntityId,
    copyClassName: className,
    pasteParentId: parentId,
    pasteParentClassName: parentClassName,
    userName,
  }),
);
