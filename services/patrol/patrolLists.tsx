/*
 * Turns the line objects for four kinds of patrol into list screens through createPatrolList, and
 * sets the DN list in a page with an add button in its header.
 */
import { Stack } from 'expo-router';

import { AddButton } from '~/core/workflow/AddButton';

import { dn, pv, safeProduction, standard } from './lines';
import { createPatrolList } from './list/createPatrolList';

export const SafeProductionPatrolList = createPatrolList(safeProduction);
export const SafeProductionStandardPatrolList = createPatrolList(standard);
export const PVPatrolTaskList = createPatrolList(pv);
export const DNPatrolTaskList = createPatrolList(dn);

/**
 * Built once, outside the component, so Stack.Screen gets the same options object at each render.
 */
const adding = { headerRight: () => <AddButton detail="DNPVNewPatrol" /> };

/** Among the new screens, temporary tasks can be added. */
export const DNPVPatrolPage = () => (
  <>
    <Stack.Screen options={adding} />
    <DNPatrolTaskList />
  </>
);
