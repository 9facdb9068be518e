import { createUnitSlice } from '~/core/energy/createUnitSlice';
import type { RootState } from '~/core/store/AppStore';

import { getFactories } from './endpoints';

export const factorySlice = createUnitSlice({
  name: 'factory',
  type: 'energy-consumption/loadFactories',
  row: getFactories,
  flagsOf: () => ({}),
});

export const { load: loadFactories, setActive } = factorySlice;

export const FactorySelectors = {
  factoryState: (state: RootState) => state.energyConsumption.factory,
  isLoadingFactories: factorySlice.isLoading,
};
