import { createSelector } from '@reduxjs/toolkit';

import { type CatalogueItem, isOffered, keepMembers } from '~/core/catalogue/catalogue';
import { AuthSelector } from '~/core/login/auth';
import type { RootState } from '~/core/store/AppStore';

import { type GroupNode, MoudleTree, ServiceModuleList } from './registry';
import { MAX_MINE_SERVICE_NUM, selectOwnKeys } from './slice';

const DEFAULT_SIZE = 7;

/** The test whether the user may open a module. */
const opens = createSelector(
  AuthSelector.permissionMap,
  permissions => (module: CatalogueItem) => isOffered(module, permission => permissions[permission] === true),
);

type Test = ReturnType<typeof opens>;

const withOpenSections = (node: GroupNode, test: Test): GroupNode => ({
  ...node,
  sections: keepMembers(node.sections, 'services', ({ module }) => test(module)),
});

const availableServiceList = createSelector(opens, test => ServiceModuleList.filter(test));

/** Groups that the user may open, also those in which no service is left. */
const availableModuleTree = createSelector(opens, test =>
  MoudleTree.filter(({ module }) => test(module)).map(node => withOpenSections(node, test)),
);

/** The module registry as far as the signed-in user may open it. */
export const ServicesSelector = {
  availableServiceList,
  availableModuleTree,
  /** Groups in which a service is left, whether or not the user may open the group itself. */
  filteredModuleTree: createSelector(opens, test =>
    MoudleTree.map(node => withOpenSections(node, test)).filter(({ sections }) => sections.length > 0),
  ),
  /** The keys of the user's own services; before the first choice these are the first ones of all. */
  mineServices: createSelector(availableServiceList, selectOwnKeys, (services, own) => {
    const keys = services.map(({ key }) => key);
    return own ? own.filter(key => keys.includes(key)).slice(0, MAX_MINE_SERVICE_NUM) : keys.slice(0, DEFAULT_SIZE);
  }),
  /** The group's node when there is a service in it that the user may open. */
  isGroupSubmoduleAvailable: (state: Pick<RootState, 'auth'>, key: string) =>
    availableModuleTree(state).find(node => node.key === key && node.sections.length > 0),
};
