import { useUnitList } from '~/core/energy/useUnitList';
import { useAppDispatch, useAppSelector } from '~/core/store/hooks';

import type { Factory } from '../state/endpoints';
import { FactoriesSelector, factorySlice, setActiveArchitectureFactory } from '../state/factory';
import { asObject, useUnifyArchitectureFactory } from './useUnifyArchitectureFactory';

/** The unit of all building screens, how to choose another, and the list to wait for. Without a choice the first stands in. */
export function useFactory() {
  const dispatch = useAppDispatch();
  const unify = useUnifyArchitectureFactory();
  const factories = useUnitList(factorySlice, FactoriesSelector.factoriesState);
  const active = useAppSelector(state => FactoriesSelector.factoriesState(state).active);
  const choose = (unit: Factory) => {
    unify(asObject(unit));
    dispatch(setActiveArchitectureFactory(unit));
  };
  return [active ?? factories.items?.[0], choose, factories] as const;
}
