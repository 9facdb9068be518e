/*
 * Loads one organisation's diagrams into the store, turning the outcome of the call into an action
 * either way.
 */
import { call } from '~/core/api/call';
import { currentLogin } from '~/core/login/loginToken';
import type { AppDispatch, RootState } from '~/core/store/AppStore';

import { getWiringList } from './endpoints';
import { wiringLoad } from './slice';

/** Never rejects: a failure stands in the organisation's entry, unless nobody has asked for the load. */
export const loadWiringDiagramListOf =
  (orgNo: string, { quiet } = { quiet: false }) =>
  async (dispatch: AppDispatch, getState: () => RootState) => {
    // Whoever asks during a load gets the result of the one under way.
    if (getState().wiring[orgNo]?.pending) return;
    const login = currentLogin();
    dispatch(wiringLoad.pending(orgNo, true));
    const outcome = await call(getWiringList, orgNo).then(
      graphs => wiringLoad.success(orgNo, graphs),
      (error: unknown) => wiringLoad.error(orgNo, error),
    );
    // An answer that comes after the login has changed is dropped, so one user's diagrams don't
    // end up in the state of the next.
    if (login === currentLogin() && !(quiet && wiringLoad.error.match(outcome))) dispatch(outcome);
    dispatch(wiringLoad.pending(orgNo, false));
  };
