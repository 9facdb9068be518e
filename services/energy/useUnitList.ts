import { useEffect, useState } from 'react';

import type { ChoiceList } from '~/core/pick/useListChoice';
import type { AppDispatch, RootState } from '~/core/store/AppStore';
import { useAppSelector, useAppStore } from '~/core/store/hooks';

import type { UnitState } from './createUnitSlice';

interface UnitSlice {
  load: () => (dispatch: AppDispatch, getState: () => RootState, extra: undefined) => unknown;
  isLoading: (state: RootState) => boolean;
}

/** The units of an area, for its picker and for what waits for them. A screen that opens without them asks for them, once. */
export function useUnitList<Unit>({ load, isLoading }: UnitSlice, select: (state: RootState) => UnitState<Unit>): ChoiceList<Unit> {
  const store = useAppStore();
  const items = useAppSelector(state => (select(state).factoriesLoaded ? select(state).factories : undefined));
  const isPending = useAppSelector(isLoading);
  const [hasStarted, setHasStarted] = useState(isPending);
  if (isPending && !hasStarted) setHasStarted(true);
  useEffect(() => {
    if (!select(store.getState()).factoriesLoaded) void store.dispatch(load());
  }, [store, select, load]);
  const loading = !items && (isPending || !hasStarted);
  return { items, loading, failed: !items && !loading, retry: () => void store.dispatch(load()) };
}
