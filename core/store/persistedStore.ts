import AsyncStorage from '@react-native-async-storage/async-storage';
import { useSyncExternalStore } from 'react';

interface Options<State> {
  /** Names the entry in the phone's key-value store. */
  name: string;
  version?: number;
  initial: State;
  /** The fields that outlive the app. */
  keep: readonly (keyof State)[];
}

/** A store for one small matter that has no place among the slices, since it belongs to the phone and not to the user. */
export function createPersistedStore<State extends object>({ name, version = 0, initial, keep }: Options<State>) {
  const listeners = new Set<() => void>();
  const kept = () => Object.fromEntries(keep.map(field => [field, state[field]]));
  let state = initial;

  const change = (fields: Partial<State>) => {
    state = { ...state, ...fields };
    listeners.forEach(listener => listener());
  };

  async function restore() {
    try {
      const entry = JSON.parse((await AsyncStorage.getItem(name)) ?? '{}') as { state?: Partial<State> };
      // What was set meanwhile is newer than what was stored.
      const fields = keep.filter(field => entry.state?.[field] !== undefined && state[field] === initial[field]);
      change(Object.fromEntries(fields.map(field => [field, entry.state![field]])) as Partial<State>);
      return true;
    } catch {
      return false;
    }
  }

  return {
    getState: () => state,
    setState(fields: Partial<State>) {
      const isStored = keep.some(field => field in fields && fields[field] !== state[field]);
      change(fields);
      if (isStored) void AsyncStorage.setItem(name, JSON.stringify({ state: kept(), version })).catch(() => {});
    },
    subscribe(listener: () => void) {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
    /** Whether what was stored could be read; it is there from then on. */
    restored: restore(),
  };
}

export type PersistedStore<State extends object> = ReturnType<typeof createPersistedStore<State>>;

export const usePersistedStore = <State extends object, Value>(store: PersistedStore<State>, select: (state: State) => Value) =>
  useSyncExternalStore(store.subscribe, () => select(store.getState()));
