import type { RootState } from '~/core/store/AppStore';
import { createUnitSlice } from '~/services/energy/createUnitSlice';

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
