import { useEffect } from 'react';

import { AuthSelector } from '~/core/login/auth';
import { useAppDispatch, useAppSelector } from '~/core/store/hooks';

import { loadSDUserInfo, SDAuthorizeSelector } from './slice';

/** The user's selling profile, and whether it is being loaded. */
export function useUserInfo() {
  const dispatch = useAppDispatch();
  const profile = useAppSelector(SDAuthorizeSelector.authorize);
  const isMissing = useAppSelector(AuthSelector.isLogged) && !profile.loaded;
  useEffect(() => {
    if (isMissing) void dispatch(loadSDUserInfo());
  }, [dispatch, isMissing]);
  return [profile, useAppSelector(SDAuthorizeSelector.isLoadingUserInfo)] as const;
}
