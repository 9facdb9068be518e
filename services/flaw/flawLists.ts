import { createFlawList } from './createFlawList';
import { distribution, pv, safeProduction, standard } from './lines';

export const FlawList = createFlawList(distribution);
export const SafeProductionFlawList = createFlawList(safeProduction);
export const SafeProductionStandardFlawList = createFlawList(standard);
export const PVFlaw = createFlawList(pv);
