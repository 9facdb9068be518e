import { useCallback, useMemo, useState, type ReactNode } from 'react';

import { useResumeEffect } from '~/core/navigation/useResumeEffect';
import { useFunc } from '~/core/tools/reactHooks';

import { createCollection } from './createCollection';

interface Refresher {
  refresh: () => unknown;
  onResume?: boolean;
}

const Refreshers = createCollection<Refresher>();

export interface RefreshProviderProps {
  /** The indicator goes as soon as one refresh has rejected; else when all have settled. */
  endsAtFirstFailure?: boolean;
  /** A return to the screen repeats all refreshes, without the indicator. Each may say otherwise for itself. */
  onResume?: boolean;
  children: (control: { refreshing: boolean; error?: unknown; onRefresh: () => void }) => ReactNode;
}

/** A query's `refetch` does not reject: what it gives has the `error`. */
const startAll = (refreshers: Refresher[]) =>
  refreshers.map(async ({ refresh }) => {
    const { error } = Object(await refresh()) as { error?: unknown };
    if (error) throw error;
  });

/** One pull for all that a page shows. Of several failures, its control tells one. */
export function RefreshProvider({ endsAtFirstFailure = false, onResume = false, children }: RefreshProviderProps) {
  const [store] = useState(() => new Map<string, Refresher>());
  const [pull, setPull] = useState<{ refreshing: boolean; error?: unknown }>({ refreshing: false });

  const onRefresh = useFunc(() => {
    setPull({ refreshing: true });
    const running = startAll([...store.values()]);
    const end = (error?: unknown) => setPull({ refreshing: false, error });
    void Promise.allSettled(endsAtFirstFailure ? [] : running).then(() => Promise.all(running).then(() => end(), end));
  });
  useResumeEffect(
    useCallback(() => void Promise.allSettled(startAll([...store.values()].filter(one => one.onResume ?? onResume))), [store, onResume]),
  );

  return <Refreshers.Provider store={store}>{children({ ...pull, onRefresh })}</Refreshers.Provider>;
}

/** Takes part in the refreshes of the nearest provider, if there is one, while the component is shown. */
export function useRefreshRegister(callback: () => unknown, { onResume }: Pick<Refresher, 'onResume'> = {}) {
  const refresh = useFunc(callback);
  Refreshers.useRegister(useMemo(() => ({ refresh, onResume }), [refresh, onResume]));
}
