/*
 * Makes the task screens by handing each line object to createPatrol, so they differ only by the
 * line given.
 */
import { distribution, dn, pv, safeProduction, standard } from './lines';
import { createPatrol } from './task/createPatrol';

export const PatrolTask = createPatrol(distribution);
export const SafeProductionPatrol = createPatrol(safeProduction);
export const SafeProductionStandardPatrol = createPatrol(standard);
export const PVPatrolDetail = createPatrol(pv);
export const DNPVPatrolDetail = createPatrol(dn);
