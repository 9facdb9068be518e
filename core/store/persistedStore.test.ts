/*
 * Checks what a persisted store brings back from the phone. Each `open` reads the same entry into
 * a fresh store, much as a restart of the app would.
 */
import AsyncStorage from '@react-native-async-storage/async-storage';

import { createPersistedStore } from './persistedStore';

const open = () => createPersistedStore({ name: 'sample', initial: { isWanted: true, count: 0 }, keep: ['isWanted'] });

it('finds again what was kept, and nothing else', async () => {
  const first = open();
  expect(await first.restored).toBe(true);
  first.setState({ isWanted: false, count: 3 });
  const next = open();
  // Reading is asynchronous, so the initial state shows until `restored` settles.
  expect(next.getState()).toEqual({ isWanted: true, count: 0 });
  await next.restored;
  expect(next.getState()).toEqual({ isWanted: false, count: 0 });
});

it('keeps what was set before the stored state was read, and tells when it cannot be read', async () => {
  const eager = createPersistedStore<{ name?: string }>({ name: 'eager', initial: {}, keep: ['name'] });
  await AsyncStorage.setItem('eager', '{"state":{"name":"stored"}}');
  eager.setState({ name: 'new' });
  await eager.restored;
  // Restoring fills in only fields that still hold their initial value.
  expect(eager.getState().name).toBe('new');

  await AsyncStorage.setItem('sample', 'spoilt');
  const spoilt = open();
  // The text is no JSON; parsing throws, and the initial state stays.
  expect(await spoilt.restored).toBe(false);
  expect(spoilt.getState().isWanted).toBe(true);
});
