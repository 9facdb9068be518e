import { AuthSelector } from '~/core/login/auth';
import { countTile } from '~/services/registry/countTile';

import { loadRepairCount, RepairTaskSelectors } from './slice';

/** The tile of the repairs, with the number of unfinished orders of the user's organisation. */
export const RepairServiceItem = countTile(RepairTaskSelectors.repairCount, (dispatch, getState) =>
  dispatch(loadRepairCount(AuthSelector.user(getState())?.buroNo)),
);
