import { createFlaw } from './createFlaw';
import { distribution, pv, safeProduction, standard } from './lines';

export const Flaw = createFlaw(distribution);
export const SafeProductionFlaw = createFlaw(safeProduction);
export const SafeProductionStandardFlaw = createFlaw(standard);
export const PVFlawDetail = createFlaw(pv);
