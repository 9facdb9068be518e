import { call } from '~/core/api/call';
import type { AppDispatch } from '~/core/store/AppStore';

import { QUERY_EPOWER_DCUINFO } from '../slice';
import { getLinkedDevices } from './endpoints';

/** Loads a station's collectors and meters into the slice. It never rejects, and shows no failure. */
export const PVepowerdcu = (epowerid: string) => async (dispatch: AppDispatch) => {
  dispatch({ type: QUERY_EPOWER_DCUINFO.PENDING, epowerid });
  const outcome = await call(getLinkedDevices, { epowerid }).then(
    reply => ({ type: QUERY_EPOWER_DCUINFO.SUCCESS, ...reply, epowerid: reply.epowerid || epowerid }),
    (error: unknown) => ({ type: QUERY_EPOWER_DCUINFO.ERROR, error, epowerid }),
  );
  dispatch(outcome);
};
