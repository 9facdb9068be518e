import { countTile } from '~/services/registry/countTile';

import { loadPatrolCount, PatrolSelector } from './slice';

/** The tile of the patrols, with the number of current tasks. */
export const PatrolServiceItem = countTile(PatrolSelector.taskCount, dispatch => dispatch(loadPatrolCount()));
