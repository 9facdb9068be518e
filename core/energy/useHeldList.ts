import { useEffect } from 'react';

import type { ChoiceList } from '~/core/pick/useListChoice';
import { useReadAnew } from '~/core/state/useReadAnew';
import type { AppDispatch, RootState } from '~/core/store/AppStore';
import { useAppSelector, useAppStore } from '~/core/store/hooks';
import { useHasBeen } from '~/core/tools/reactHooks';

/** How a list is loaded that nobody has asked for: what was chosen of it stays. */
export interface Anew {
  isAnew: true;
}

export interface ListLoad {
  load: (how?: Anew) => (dispatch: AppDispatch, getState: () => RootState, extra: undefined) => unknown;
  isLoading: (state: RootState) => boolean;
}

/** A list that the store holds once it is loaded, for its picker and for what waits for it. A screen that opens without it asks for it, once. */
export function useHeldList<Item>({ load, isLoading }: ListLoad, select: (state: RootState) => Item[] | undefined): ChoiceList<Item> {
  const store = useAppStore();
  const items = useAppSelector(select);
  const isPending = useAppSelector(isLoading);
  const hasStarted = useHasBeen(isPending);
  useEffect(() => {
    if (!select(store.getState())) void store.dispatch(load());
  }, [store, select, load]);
  useReadAnew(items, () => store.dispatch(load({ isAnew: true })));
  const loading = !items && (isPending || !hasStarted);
  return { items, loading, failed: !items && !loading, retry: () => void store.dispatch(load()) };
}
