import { createAction, type Reducer } from '@reduxjs/toolkit';

import { call } from '~/core/api/call';
import type { Endpoint } from '~/core/api/endpoint';
import { AuthSelector } from '~/core/login/auth';
import type { RootState } from '~/core/store/AppStore';
import { AsyncSelectors, createAppAsyncThunk } from '~/core/store/asyncThunk';
import { resetReducer } from '~/core/store/resetReducer';

import type { Anew } from './useHeldList';

export interface UnitState<Unit> {
  factories: Unit[];
  factoryMap: Record<string, Unit>;
  factoriesLoaded?: boolean;
  /** Always a record of `factoryMap`. */
  active?: Unit;
}

export interface Bureau {
  buro?: string;
  subburo?: string;
}

/** That of the signed-in user. */
export function bureauOf(state: RootState): Bureau {
  const user = AuthSelector.user(state);
  if (!user) throw new Error('用户未登录');
  return { buro: user.buroNo, subburo: user.subBuroNo };
}

/** Loads a list of the user's bureau, never twice at a time. */
export function createBureauLoad<Item>(type: string, row: Endpoint<Bureau, Item[]>) {
  const isLoading = (state: RootState) => AsyncSelectors.isActionPending(state, type);
  const load = createAppAsyncThunk(type, (_: Anew | void, { getState, signal }) => call(row, bureauOf(getState()), { signal }), {
    condition: (_, { getState }) => !isLoading(getState()),
  });
  return { load, isLoading };
}

interface Settings<Unit, Flags> {
  /** Of the slice. */
  name: string;
  /** Of the load. */
  type: string;
  row: Endpoint<Bureau, Unit[]>;
  /** Further fields of the state, which follow from the id last chosen, or else from that of the first unit. */
  flagsOf: (id?: string) => Flags;
}

/** The units of an area, and the one that all its screens are about. */
export function createUnitSlice<Unit extends { id: string }, Flags extends object>({ name, type, row, flagsOf }: Settings<Unit, Flags>) {
  type State = UnitState<Unit> & Flags;
  const { load, isLoading } = createBureauLoad(type, row);
  const setActive = createAction<string | { id: string }>(`${name}/setActive`);
  const initial: State = { factories: [], factoryMap: {}, ...flagsOf() };

  const reducer: Reducer<State> = (state = initial, action) => {
    if (setActive.match(action)) {
      const id = typeof action.payload === 'string' ? action.payload : action.payload.id;
      return { ...state, active: state.factoryMap[id], ...flagsOf(id) };
    }
    if (!load.fulfilled.match(action)) return state;
    const factories = action.payload;
    const factoryMap = Object.fromEntries(factories.map(unit => [unit.id, unit]));
    const active = state.active && factoryMap[state.active.id];
    return { factories, factoryMap, factoriesLoaded: true, active, ...flagsOf((state.active ?? factories[0])?.id) };
  };
  return { reducer: resetReducer(reducer), load, setActive, isLoading };
}
