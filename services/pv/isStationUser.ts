import { AuthSelector } from '~/core/login/auth';
import type { RootState } from '~/core/store/AppStore';

/** Somebody of an organisation below the bureau sees one station, in place of them all. */
export function isStationUser(state: RootState) {
  const user = AuthSelector.user(state);
  return user?.buroNo !== user?.subBuroNo;
}
