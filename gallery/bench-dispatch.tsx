import { combineReducers, legacy_createStore as createStore, type UnknownAction } from '@reduxjs/toolkit';
import { medianBy } from 'es-toolkit';
import { useState } from 'react';
import { Button, Text } from 'react-native';

import { getPersistStore } from '~/core/store/configStore';
import '~/shell/legacyStore';
import { modules } from '~/shell/modules';

const ACTIONS = 20_000;

/** The time that the full store takes for actions that change nothing, over that of a bare one with the same reducers. */
async function compareStores() {
  const full = await getPersistStore();
  const bare = createStore(combineReducers(Object.fromEntries(modules.map(({ namespace, reducer }) => [namespace, reducer]))));
  const time = (store: { dispatch(action: UnknownAction): unknown }) => {
    const from = performance.now();
    for (let count = 0; count < ACTIONS; count++) store.dispatch({ type: 'bench/nothing' });
    return performance.now() - from;
  };
  const rounds = Array.from({ length: 10 }, () => [time(full), time(bare)] as const);
  return medianBy(rounds, ([ours]) => ours) / medianBy(rounds, ([, other]) => other);
}

/** Runs a comparison when asked to, and shows its ratio. */
export function Compare({ run }: { run: () => Promise<number> }) {
  const [ratio, setRatio] = useState<number>();
  return ratio === undefined ? <Button title="Compare" onPress={() => void run().then(setRatio)} /> : <Text testID="ratio">{ratio}</Text>;
}

export default () => <Compare run={compareStores} />;
