import { AuthSelector } from '~/core/login/auth';
import { AsyncSelectors } from '~/core/store/asyncThunk';
import { countTile } from '~/services/registry/countTile';

import { loadRepairCount, RepairTaskSelectors } from './slice';

/** The tile of the repairs, with the number of unfinished orders of the user's organisation. */
export const RepairServiceItem = countTile(RepairTaskSelectors.repairCount, (dispatch, getState) => {
  // Only the tile holds back: a count that set out before a write doesn't know of it.
  if (!AsyncSelectors.isActionPending(getState(), loadRepairCount)) void dispatch(loadRepairCount(AuthSelector.user(getState())?.buroNo));
});
