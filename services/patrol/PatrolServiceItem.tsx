import { AsyncSelectors } from '~/core/store/asyncThunk';
import { countTile } from '~/services/registry/countTile';

import { loadPatrolCount, PatrolSelector } from './slice';

/** The tile of the patrols, with the number of current tasks. */
export const PatrolServiceItem = countTile(PatrolSelector.taskCount, (dispatch, getState) => {
  // Only the tile holds back: a count that set out before a send doesn't know of it.
  if (!AsyncSelectors.isActionPending(getState(), loadPatrolCount)) void dispatch(loadPatrolCount());
});
