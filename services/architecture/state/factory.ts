import { createUnitSlice } from '~/core/energy/createUnitSlice';
import type { RootState } from '~/core/store/AppStore';

import { getFactories } from './endpoints';

/** Its water meters report a day late, so today has no figures yet. */
const PREVIOUS_DAY_WATER_UNIT = '772930';

export const factorySlice = createUnitSlice({
  name: 'factories',
  type: 'architecture/loadFactories',
  row: getFactories,
  flagsOf: id => ({ usesPreviousDayWater: id === PREVIOUS_DAY_WATER_UNIT }),
});

export const { reducer: factoriesReducer, setActive: setActiveArchitectureFactory } = factorySlice;

export const FactoriesSelector = {
  factoriesState: (state: RootState) => state.architecture.factory,
};
