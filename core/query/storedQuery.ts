import AsyncStorage from '@react-native-async-storage/async-storage';
import { experimental_createQueryPersister, type PersistedQuery } from '@tanstack/query-persist-client-core';

import { queryClient } from './queryClient';

/**
 * Keeps what a query reads on the phone, without end: the next start shows it at once and reads it anew.
 * An entry for which `check` throws is dropped.
 */
export function createQueryStorage(check: (data: unknown) => unknown) {
  const storage = experimental_createQueryPersister({
    storage: AsyncStorage,
    maxAge: Infinity,
    // The library leaves a refresh that fails to nobody, which counts as an error of the app.
    refetchOnRestore: false,
    deserialize(text) {
      const entry = JSON.parse(text) as PersistedQuery;
      check(entry.state.data);
      return entry;
    },
  });

  const persister: typeof storage.persisterFn = async (read, context, query) => {
    let isRestored = true;
    const data = await storage.persisterFn(
      given => {
        isRestored = false;
        return read(given);
      },
      context,
      query,
    );
    const refresh = () => queryClient.refetchQueries({ queryKey: query.queryKey, exact: true, stale: true }, { cancelRefetch: false });
    if (isRestored) setTimeout(refresh);
    return data;
  };

  return { persister, save: (queryKey: readonly unknown[]) => storage.persistQueryByKey(queryKey, queryClient) };
}
