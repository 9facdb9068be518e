/*
 * Checks how `configStore` builds the store, fills it from AsyncStorage and starts its tasks. A
 * restoring test first writes entries under `store:` keys or the oldest layout's key; then
 * `restored` creates the store and waits for the persistor's notice, and `read` gives the state as
 * it is at that moment. The `notes` slice with its two fields is the usual subject, under varying
 * `persist` rules.
 */
import AsyncStorage from '@react-native-async-storage/async-storage';
import { createSlice, type PayloadAction } from '@reduxjs/toolkit';
import { call, takeEvery } from 'typed-redux-saga';

import { Messager } from '~/core/kit/Messager';
import { byId } from '~/core/tools/byId';

import type { ReduxModule, RootState } from './AppStore';
import { configStore, getPersistStore, staticDispatch } from './configStore';
import { clearRequestFlags, readOldestState } from './persistence';

type Fields = Record<string, unknown>;

const slice = (name: string, initialState: Fields) =>
  createSlice({
    name,
    initialState,
    reducers: { set: (state, { payload }: PayloadAction<Fields>) => ({ ...state, ...payload }) },
  });

const { reducer, actions } = slice('notes', { mine: 1, other: 1 });
const auth = slice('auth', { isLogged: false });
const authModule: ReduxModule = { namespace: 'auth', reducer: auth.reducer, ofUser: false };
const notes = (persist: ReduxModule['persist']): ReduxModule => ({ namespace: 'notes', reducer, persist, ofUser: false });

/**
 * Subscribes right after creation, while the entries are still being read; a later subscriber
 * could miss the notice and wait on.
 */
const restored = async (...modules: ReduxModule[]) => {
  const store = configStore([authModule, ...modules]);
  await new Promise<void>(resolve => store.persistor.subscribe(resolve));
  return { store, read: () => store.getState() as RootState & Record<string, Fields> };
};

beforeEach(() => AsyncStorage.clear());

describe('restoring', () => {
  // In the third row the stored version is 2 and the wanted one 3, so step 3 alone runs and makes
  // `[2]` of 2; step 2 would give the state up. From version 1, step 2 does run, returns
  // undefined, and the initial fields stay. Of the request flags, `isRequesting: true` goes even
  // when nested, while an object under that name stays and is cleared inside.
  it.each<[string, ReduxModule['persist'], Record<string, unknown>, Fields]>([
    ['lays what was stored over the initial fields', { key: 'n' }, { 'store:n': { state: { mine: 2 } } }, { mine: 2, other: 1 }],
    ['starts afresh without an entry', { key: 'n' }, {}, { mine: 1, other: 1 }],
    [
      'takes only the steps after the stored version',
      { key: 'n', version: 3, migrate: { 2: () => undefined, 3: ({ mine }) => ({ mine: [mine] }) } },
      { 'store:n': { version: 2, state: { mine: 2 } } },
      { mine: [2], other: 1 },
    ],
    [
      'discards what a step gives up',
      { key: 'n', version: 3, migrate: { 2: () => undefined, 3: ({ mine }) => ({ mine: [mine] }) } },
      { 'store:n': { version: 1, state: { mine: 2 } } },
      { mine: 1, other: 1 },
    ],
    [
      'clears the flags of requests that no longer run',
      { key: 'n', revive: clearRequestFlags },
      { 'store:n': { state: { mine: [{ isRequesting: true, at: 5 }], other: { isRequesting: { isRequesting: true } } } } },
      { mine: [{ at: 5 }], other: { isRequesting: {} } },
    ],
    [
      'finds the oldest layout, without the fields that are not kept',
      { key: 'n', blacklist: ['other'], getOlderState: () => readOldestState('resource') },
      { 'reduxPersist:resource': { mine: { isRequesting: true, at: 5 }, other: 7 } },
      { mine: { at: 5 }, other: 1 },
    ],
    [
      'prefers the current layout',
      { key: 'n', getOlderState: () => readOldestState('resource') },
      { 'store:n': { state: { mine: 2 } }, 'reduxPersist:resource': { mine: 3 } },
      { mine: 2, other: 1 },
    ],
  ])('%s', async (_, persist, entries, expected) => {
    await AsyncStorage.multiSet(Object.entries(entries).map(([key, value]) => [key, JSON.stringify(value)]));
    expect((await restored(notes(persist))).read().notes).toEqual(expected);
  });

  it('leaves what is held by id without a prototype, at any depth', async () => {
    const held = slice('notes', { mine: byId(), tree: { nodes: byId() } });
    // Written as text, because `__proto__` in an object literal would set the prototype and be
    // missing from the JSON.
    await AsyncStorage.setItem('store:n', '{"state":{"mine":{"7":1},"tree":{"nodes":{"__proto__":{"id":7}}}}}');
    const { notes: state } = (await restored({ ...notes({ key: 'n' }), reducer: held.reducer })).read();
    const { mine, tree } = state as { mine: Fields; tree: { nodes: Fields } };
    // On a plain object, assigning `__proto__` would make `{ id: 7 }` the prototype, and
    // `nodes.id` would read 7.
    expect([mine['7'], mine.constructor, tree.nodes.id]).toEqual([1, undefined, undefined]);
    expect(Object.entries(tree.nodes)).toEqual([['__proto__', { id: 7 }]]);
  });

  // Cut-off JSON, null, no state, a state that is a text, a list: each costs `notes` its stored
  // fields, while the `auth` entry beside it is still restored.
  it.each(['{"state":', 'null', '{}', '{"state":"text"}', '[]'])('drops the entry %s alone', async text => {
    const warn = jest.spyOn(console, 'warn').mockImplementation();
    await AsyncStorage.multiSet([
      ['store:n', text],
      ['store:auth', '{"state":{"isLogged":true}}'],
    ]);
    const { read } = await restored(notes({ key: 'n' }), { ...authModule, persist: { key: 'auth' } });
    expect(read().notes).toEqual({ mine: 1, other: 1 });
    expect(read().auth.isLogged).toBe(true);
    warn.mockRestore();
  });

  it('keeps what changed while the entries were read', async () => {
    await AsyncStorage.setItem('store:n', '{"state":{"mine":2}}');
    const store = configStore([authModule, notes({ key: 'n' })]);
    // Both dispatches come before the persistor's notice. The stored `mine` is still taken over,
    // `other: 5` stays, and `auth`, which has no `persist` here, keeps its change.
    store.dispatch(actions.set({ other: 5 }));
    store.dispatch(auth.actions.set({ isLogged: true }));
    await new Promise<void>(resolve => store.persistor.subscribe(resolve));
    expect(store.getState()).toMatchObject({ notes: { mine: 2, other: 5 }, auth: { isLogged: true } });
  });

  it.each<[string, object, Fields]>([
    ['listed', { whitelist: ['mine'] }, { mine: 3 }],
    ['not excluded', { blacklist: ['mine'] }, { other: 4 }],
  ])('stores the fields that are %s', async (_, rules, state) => {
    const { store } = await restored(notes({ key: 'n', version: 2, ...rules }));
    store.dispatch(actions.set({ mine: 3, other: 4 }));
    // Leaves time for the write, which the dispatch does not wait for.
    await new Promise(resolve => setTimeout(resolve, 150));
    expect(JSON.parse((await AsyncStorage.getItem('store:n'))!)).toEqual({ version: 2, state });
  });
});

describe('the store', () => {
  it('names the auth slice twice, in one root until the state changes', async () => {
    const { store } = await restored(notes(undefined));
    const before = store.getState();
    store.dispatch({ type: 'nobody/cares' });
    // The same root object, not just an equal one: code that compares states by reference sees no
    // change after an action that no slice handles.
    expect(store.getState()).toBe(before);
    store.dispatch(auth.actions.set({ isLogged: true }));
    expect(store.getState()).not.toBe(before);
    expect(store.getState().login).toBe(store.getState().auth);
    expect(store.dispatch((_, getState) => getState())).toBe(store.getState());
  });

  it('starts each task once, in order, when the slices are back', async () => {
    const started: string[] = [];
    const task = (namespace: string): ReduxModule => ({
      namespace,
      ofUser: false,
      reducer,
      *saga() {
        started.push(namespace);
        // `takeEvery` forks its listener, so the task's own code runs through without blocking,
        // and the listener goes on.
        yield* takeEvery(actions.set, ({ payload }) => void started.push(`${namespace}:${String(payload.mine)}`));
      },
    });
    const store = configStore([authModule, task('one'), task('two')]);
    // Sent while no task has started, so `early` must not turn up in `started`.
    staticDispatch(actions.set({ mine: 'early' }));
    expect(started).toEqual([]);
    await new Promise<void>(resolve => store.persistor.subscribe(resolve));
    staticDispatch(actions.set({ mine: 'late' }));
    expect(started).toEqual(['one', 'two', 'one:late', 'two:late']);
    expect(store.persistor.getState()).toEqual({ bootstrapped: true });
  });

  it('shows the error of a failed task and keeps the others running', async () => {
    const show = jest.spyOn(Messager, 'error').mockImplementation();
    const { store } = await restored();
    // A task of its own, to show that the failure beside it does not end it.
    const other = store.runSaga(function* () {
      yield* takeEvery('*', () => {});
    });
    const failed = store.runSaga(function* () {
      yield* call(() => Promise.reject(new Error('Network request failed')));
    });
    await expect(failed.toPromise()).rejects.toThrow();
    // One message, in the user's wording for a network failure rather than the thrown text.
    expect(show.mock.calls.map(([text]) => text)).toEqual(['网络异常']);
    expect(other.isRunning()).toBe(true);
  });

  it('can be waited for', async () => {
    // Resolves once the slices are back, so the flag is set without a further wait.
    const store = await getPersistStore();
    expect(store.persistor.getState().bootstrapped).toBe(true);
  });
});
