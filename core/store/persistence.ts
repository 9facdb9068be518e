import AsyncStorage from '@react-native-async-storage/async-storage';
import type { Reducer, Store, StoreCreator, StoreEnhancer } from '@reduxjs/toolkit';
import { REMEMBER_REHYDRATED, rememberEnhancer } from 'redux-remember';

import type { ReduxModule } from './AppStore';

type Fields = Record<string, unknown>;

/** How a slice outlives the app. What is found is laid over the slice field by field. */
export interface PersistRules {
  /** Names the entry in the phone's key-value store. */
  key: string;
  version?: number;
  /** Only these fields are stored. */
  whitelist?: string[];
  /** These fields are not stored. */
  blacklist?: string[];
  /** The step to each version, applied to what an earlier one stored; nothing discards it. */
  migrate?: Record<number, (stored: Fields) => Fields | undefined>;
  /** Converts single values as the entry is parsed, as for `JSON.parse`. */
  revive?: (key: string, value: unknown) => unknown;
  /** Read when there is no entry: what earlier releases stored elsewhere. */
  getOlderState?: () => Promise<Fields | undefined>;
}

/** No request survives a restart. */
export const clearRequestFlags = (key: string, value: unknown) =>
  key === 'isRequesting' && (value === null || typeof value !== 'object') ? undefined : value;

/** The slice as the oldest releases stored it. */
export async function readOldestState(key: 'setting' | 'resource' | 'login' | 'monitor' | 'devTree') {
  const text = await AsyncStorage.getItem(`reduxPersist:${key}`);
  return text === null ? undefined : (JSON.parse(text, clearRequestFlags) as Fields);
}

const entryOf = ({ key }: PersistRules) => `store:${key}`;

const storedFields = ({ whitelist, blacklist = [] }: PersistRules, slice: Fields) =>
  Object.fromEntries(Object.entries(slice).filter(([field]) => (whitelist?.includes(field) ?? true) && !blacklist.includes(field)));

const migrated = ({ version = 0, migrate = {} }: PersistRules, stored: { version?: number; state: Fields }) =>
  Object.keys(migrate)
    .map(Number)
    .filter(step => step > (stored.version ?? 0) && step <= version)
    .sort((one, other) => one - other)
    .reduce<Fields | undefined>((state, step) => state && migrate[step]?.(state), stored.state);

const isFields = (value: unknown): value is Fields => typeof value === 'object' && value !== null && !Array.isArray(value);

async function read(rules: PersistRules) {
  const text = await AsyncStorage.getItem(entryOf(rules));
  if (text !== null) return migrated(rules, JSON.parse(text, rules.revive));
  const older = await rules.getOlderState?.();
  return isFields(older) ? storedFields(rules, older) : undefined;
}

/** A record that is held without a prototype is restored without one, though it was parsed with it: see `byId`. */
function alike(held: unknown, stored: unknown): unknown {
  if (!isFields(held) || !isFields(stored)) return stored;
  const restored = Object.assign(Object.create(Object.getPrototypeOf(held)) as Fields, stored);
  for (const key of Object.keys(held)) if (Object.hasOwn(stored, key)) restored[key] = alike(held[key], stored[key]);
  return restored;
}

/** Lets the root reducer take the stored slices back, each laid over what it holds field by field. */
export const restorable =
  <State extends object>(reducer: Reducer<State>): Reducer<State> =>
  (state, action) => {
    if (action.type !== REMEMBER_REHYDRATED) return reducer(state, action);
    const slices = { ...state } as Record<string, Fields>;
    for (const [key, fields] of Object.entries(action.payload as typeof slices))
      slices[key] = { ...slices[key], ...(alike(slices[key], fields) as Fields) };
    return reducer(slices as State, action);
  };

/** Tells when the stored slices are back. */
export interface Persistor {
  getState(): { bootstrapped: boolean };
  /** The listener is called once, when `bootstrapped` turns true. */
  subscribe(listener: () => void): () => void;
}

/** Reads the persisted slices when the store is made, and from then on writes them when they change. */
export function createPersistence(modules: readonly ReduxModule[]) {
  const rules = new Map(modules.flatMap(({ namespace, persist }) => (persist ? [[namespace, persist] as const] : [])));
  const rulesOf = (namespace: string) => rules.get(namespace)!;
  const found: Record<string, Fields> = {};
  const listeners = new Set<() => void>();
  let bootstrapped = false;

  const persistor: Persistor = {
    getState: () => ({ bootstrapped }),
    subscribe(listener) {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
  };

  const remember = rememberEnhancer(
    {
      async getItem(namespace) {
        try {
          const slice = await read(rulesOf(namespace));
          if (isFields(slice)) found[namespace] = slice;
        } catch {
          console.warn(`What was stored of "${namespace}" cannot be read and is dropped`);
        }
      },
      setItem: (namespace, text: string) => AsyncStorage.setItem(entryOf(rulesOf(namespace)), text),
    },
    [...rules.keys()],
    {
      prefix: '',
      serialize: (slice: Fields, namespace) =>
        JSON.stringify({ version: rulesOf(namespace).version, state: storedFields(rulesOf(namespace), slice) }),
      // Instead of the whole state, parts of which may have changed while the entries were read.
      migrate: () => found,
    },
  );

  const enhancer: StoreEnhancer = createStore => (reducer, preloaded) => {
    const created = createStore(reducer, preloaded);
    const store = created as unknown as Store<Record<string, unknown>>;
    const slices = () => [...rules.keys()].map(namespace => store.getState()[namespace]);

    const seen: typeof store = {
      ...store,
      // Each call sets a timer, which costs more than the action itself: only for changes that matter.
      subscribe(listener) {
        let last = slices();
        return store.subscribe(() => {
          const next = slices();
          const isChanged = next.some((slice, index) => slice !== last[index]);
          last = next;
          if (isChanged) listener();
        });
      },
      dispatch(action) {
        store.dispatch(action);
        if (action.type === REMEMBER_REHYDRATED) {
          bootstrapped = true;
          for (const listener of listeners) listener();
        }
        return action;
      },
    };
    remember((() => seen) as StoreCreator)(reducer);
    return created;
  };

  return { persistor, enhancer };
}
