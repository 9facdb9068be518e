/*
 * Joins the factory and tree reducers into one module and adds their state to the store's
 * RootState type. The declaration and combineReducers must name the same two keys, because the
 * selectors read state.architecture.factory and state.architecture.tree.
 */
import { combineReducers } from '@reduxjs/toolkit';

import type { UnitState } from '~/core/energy/createUnitSlice';
import type { ReduxModule } from '~/core/store/AppStore';

import type { Factory } from './state/endpoints';
import { factoriesReducer } from './state/factory';
import { architectureTreeReducer, type TreeState } from './state/tree';

declare module '~/core/store/AppStore' {
  interface RootState {
    architecture: { factory: UnitState<Factory> & { usesPreviousDayWater: boolean }; tree: TreeState };
  }
}

const architecture = combineReducers({ factory: factoriesReducer, tree: architectureTreeReducer });

export const architectureModule: ReduxModule = { namespace: 'architecture', reducer: architecture, ofUser: true };
