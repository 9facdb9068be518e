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
  children: (control: { refreshing: boolean; onRefresh: () => void }) => ReactNode;
}

const startAll = (refreshers: Refresher[]) => refreshers.map(async ({ refresh }) => refresh());

/** One pull for all that a page shows. It tells of no failure: that is left to the blocks. */
export function RefreshProvider({ endsAtFirstFailure = false, onResume = false, children }: RefreshProviderProps) {
  const [store] = useState(() => new Map<string, Refresher>());
  const [refreshing, setRefreshing] = useState(false);

  const onRefresh = useFunc(() => {
    setRefreshing(true);
    const running = startAll([...store.values()]);
    const end = () => setRefreshing(false);
    (endsAtFirstFailure ? Promise.all(running) : Promise.allSettled(running)).then(end, end);
  });
  useResumeEffect(
    useCallback(() => void Promise.allSettled(startAll([...store.values()].filter(one => one.onResume ?? onResume))), [store, onResume]),
  );

  return <Refreshers.Provider store={store}>{children({ refreshing, onRefresh })}</Refreshers.Provider>;
}

/** Takes part in the refreshes of the nearest provider, if there is one, while the component is shown. */
export function useRefreshRegister(callback: () => unknown, { onResume }: Pick<Refresher, 'onResume'> = {}) {
  const refresh = useFunc(callback);
  Refreshers.useRegister(useMemo(() => ({ refresh, onResume }), [refresh, onResume]));
}
