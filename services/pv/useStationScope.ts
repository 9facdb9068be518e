import { AuthSelector } from '~/core/login/auth';
import { useAppShallowEqualSelector } from '~/core/store/hooks';

/** What the calls about one station begin with. Without `epowerid` the service takes the user's own station. */
export interface StationScope {
  epowerid?: string;
  buro?: string;
  org?: string;
}

/** The same record while the station and the user stay. */
export const useStationScope = (epowerid: string | undefined): StationScope =>
  useAppShallowEqualSelector(state => {
    const user = AuthSelector.user(state);
    return { epowerid, buro: user?.buroNo, org: user?.subBuroNo };
  });
