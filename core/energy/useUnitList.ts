import { useCallback } from 'react';

import type { RootState } from '~/core/store/AppStore';

import type { UnitState } from './createUnitSlice';
import { useHeldList, type ListLoad } from './useHeldList';

/** The units of an area. */
export function useUnitList<Unit>(slice: ListLoad, select: (state: RootState) => UnitState<Unit>) {
  const selectLoaded = useCallback((state: RootState) => (select(state).factoriesLoaded ? select(state).factories : undefined), [select]);
  return useHeldList(slice, selectLoaded);
}
