import { useCallback, useEffect } from 'react';

import { useUnitList } from '~/core/energy/useUnitList';
import { useAppDispatch, useAppSelector } from '~/core/store/hooks';

import type { Factory } from '../state/endpoints';
import { FactorySelectors, factorySlice, setActive } from '../state/factory';

export const useFactories = () => useUnitList(factorySlice, FactorySelectors.factoryState);

/** The unit of all factory screens, how to choose another, and the list to wait for. Without a choice the first becomes active. */
export function useFactory() {
  const dispatch = useAppDispatch();
  const factories = useFactories();
  const active = useAppSelector(state => FactorySelectors.factoryState(state).active);
  const factory = active ?? factories.items?.[0];
  const choose = useCallback((unit: Factory) => void dispatch(setActive(unit)), [dispatch]);
  useEffect(() => {
    if (!active && factory) choose(factory);
  }, [active, factory, choose]);
  return [factory, choose, factories] as const;
}
